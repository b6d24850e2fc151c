/**
 * A compiled module as its loader hands it out: one flat memory, and functions called by name. Pointers are
 * byte offsets into the memory; 0 means none.
 */
export interface CompiledModule {
  /** Read it again after every call: memory that has grown replaces it. */
  readonly HEAPU8: Uint8Array;
  _malloc(bytes: number): number;
  _free(pointer: number): void;
  /** The text from the pointer to the first NUL. */
  UTF8ToString(pointer: number): string;
  /** An 'array' argument is copied into the memory for this one call and passed as its pointer. */
  ccall(
    name: string,
    returns: 'number' | null,
    types: readonly ('number' | 'array')[],
    args: readonly (number | Uint8Array)[],
  ): number;
}

/** Takes what a module writes, line by line. */
export interface ModuleOutput {
  print(line: string): void;
  printErr(...parts: string[]): void;
}

/** What a module's loader script leaves in the global scope, under the module's name. */
export type ModuleFactory = (
  options: { locateFile(name: string): string } & Partial<ModuleOutput>,
) => Promise<CompiledModule>;
