# Warnings, sanitizers, the compiler cache and the linker.

add_compile_options(-Wall -Wextra -Wpedantic -Wsuggest-override -Wno-missing-field-initializers)

# The same code serves the program and the library that all tests share; one set of flags lets them
# share precompiled headers as well.
add_compile_options(-fPIC -fno-semantic-interposition)

add_compile_definitions($<$<CONFIG:Debug>:_GLIBCXX_ASSERTIONS>)

if(SANITIZE)
  set(checks -fsanitize=address,undefined -fno-sanitize-recover=undefined)
  # Slightly optimised and with line numbers only: the tests run, build and link faster.
  add_compile_options(${checks} -fno-omit-frame-pointer -O1 -g1 -Wno-maybe-uninitialized)
  add_link_options(${checks})
endif()

find_program(CCACHE ccache)
if(CCACHE)
  # Build folders share their results: paths are cached relative to the folder.
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env
      CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
      CCACHE_BASEDIR=/ CCACHE_NOHASHDIR=1 ${CCACHE})
  add_compile_options(-fpch-preprocess)
endif()

find_program(FAST_LINKER NAMES ld.lld ld.gold)
if(FAST_LINKER MATCHES "ld\\.([a-z]+)$")
  add_link_options(-fuse-ld=${CMAKE_MATCH_1})
endif()
# A change to the shared library doesn't link the test programs again.
set(CMAKE_LINK_DEPENDS_NO_SHARED ON)
