# Sources are found by folder: a new file or a new folder needs no line anywhere.

# Sets `folders` to those at or below the roots that hold code, and `files_in_<folder>` to it.
function(find_code)
  set(folders "")
  foreach(root IN LISTS ARGN)
    file(GLOB_RECURSE files RELATIVE ${PROJECT_SOURCE_DIR} CONFIGURE_DEPENDS
         ${PROJECT_SOURCE_DIR}/${root}/*.cpp ${PROJECT_SOURCE_DIR}/${root}/*.h)
    foreach(file IN LISTS files)
      cmake_path(GET file PARENT_PATH folder)
      if(NOT folder IN_LIST folders)
        list(APPEND folders ${folder})
        set(files_in_${folder} "")
      endif()
      list(APPEND files_in_${folder} ${file})
      set(files_in_${folder} ${files_in_${folder}} PARENT_SCOPE)
    endforeach()
  endforeach()
  set(folders ${folders} PARENT_SCOPE)
endfunction()

# Compiles the files as one source of the target, which takes a fraction of the time that they take
# one by one. So what a source keeps to itself needs a name of its own among them.
function(add_joined target name)
  set(joined ${PROJECT_BINARY_DIR}/joined/${name}.cpp)
  set(join ${PROJECT_SOURCE_DIR}/scripts/join-sources)
  list(TRANSFORM ARGN PREPEND ${PROJECT_SOURCE_DIR}/ OUTPUT_VARIABLE paths)
  add_custom_command(OUTPUT ${joined} COMMAND ${join} ${joined} ${ARGN} DEPENDS ${join} ${paths}
                     WORKING_DIRECTORY ${PROJECT_SOURCE_DIR} COMMENT "Joining ${name}" VERBATIM)
  target_sources(${target} PRIVATE ${joined})
endfunction()

# Each folder at or below the roots becomes one source of the target.
function(add_folders target)
  find_code(${ARGN})
  foreach(folder IN LISTS folders)
    add_joined(${target} ${folder} ${files_in_${folder}})
  endforeach()
endfunction()
