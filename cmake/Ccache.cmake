# Compiles through ccache where it is installed. Several checkouts of the repository share what one of them has
# compiled, which therefore names files from the source folder on. Only `debug` is each checkout's own, since
# debuggers need whole paths to find files from anywhere.
find_program(CCACHE ccache)
if(CCACHE)
  # The compiler is given whole paths, or such as count from the build folder.
  add_compile_options(-fmacro-prefix-map=${CMAKE_SOURCE_DIR}/= -fmacro-prefix-map=../../=)
  if(SANITISED)
    # Undefined behaviour is reported with the path that the compiler was given. With CCACHE_DEPEND it may be whole.
    set(mode CCACHE_NOHASHDIR=1)
    add_compile_options(-fdebug-prefix-map=${CMAKE_BINARY_DIR}=. -fdebug-prefix-map=../../=)
  else()
    set(mode CCACHE_DEPEND=1)
  endif()
  set(CMAKE_CXX_COMPILER_LAUNCHER
      ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} ${mode}
      CCACHE_SLOPPINESS=pch_defines,time_macros CCACHE_PCH_EXTSUM=1 ${CCACHE})
endif()
