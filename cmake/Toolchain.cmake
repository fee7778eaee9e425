# The kinds of build, warnings, the compiler cache and the linker.

include(CheckCXXCompilerFlag)

# For options that g++ has, and perhaps no other compiler.
function(add_options_if_known)
  foreach(option IN LISTS ARGN)
    string(MAKE_C_IDENTIFIER "knows${option}" known)
    check_cxx_compiler_flag(${option} ${known})
    if(${known})
      add_compile_options(${option})
    endif()
  endforeach()
endfunction()

add_compile_options(-Wall -Wextra -Wpedantic -Wsuggest-override -Wno-missing-field-initializers)
add_options_if_known(-Wno-subobject-linkage)  # takes a joined source for a header

# Programs and the libraries of the tests have one set of flags, so that they share precompiled
# headers as well.
add_compile_options(-fPIC -fno-semantic-interposition -pipe)
# All processors round alike, so that each room looks as it is stored.
add_compile_options(-ffp-contract=off)

# A frame's time is spent in the engine, the build's time in the game: so the engine is always
# optimised at least as far as the rest.
if(CMAKE_BUILD_TYPE STREQUAL "Release")
  # As Debian's own programs, it stops where the C library's functions would write too far.
  set(CMAKE_CXX_FLAGS_RELEASE "-O1 -DNDEBUG -U_FORTIFY_SOURCE -D_FORTIFY_SOURCE=2")
  add_link_options(-Wl,-z,now)
  set(engine_options -O2)
else()
  add_compile_definitions(_GLIBCXX_ASSERTIONS)
  add_compile_options(-g1)
  add_options_if_known(-Wno-maybe-uninitialized)
  set(engine_options -O1)
endif()
if(CMAKE_BUILD_TYPE STREQUAL "Checked")
  set(checks -fsanitize=address,undefined -fno-sanitize-recover=undefined)
  # The checks carry so much data that to guard it, as global variables, would take longer at each
  # start than most tests. An index beyond the end of a global array is found all the same.
  add_options_if_known(--param=asan-globals=0)
  add_compile_options(${checks} -fno-omit-frame-pointer)
  add_link_options(${checks})
  # Two checks at each use of a pointer are a quarter of the build. Only the engine, which handles
  # bytes, has them; elsewhere the other checks stop at whatever is read through none.
  add_compile_options(-fno-sanitize=null,alignment)
  list(APPEND engine_options -fsanitize=null,alignment)
  set(game_options -O1)
endif()

find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER ${PROJECT_SOURCE_DIR}/scripts/cached-compile ${PROJECT_SOURCE_DIR})
  add_options_if_known(-fpch-preprocess)
endif()

find_program(FAST_LINKER NAMES ld.lld ld.gold)
if(FAST_LINKER MATCHES "ld\\.([a-z]+)$")
  add_link_options(-fuse-ld=${CMAKE_MATCH_1})
endif()
