# How folders become libraries and test programs, and what keeps their build short.

# Build folders share the compiler's cache, wherever their checkout lies. The cache mistakes paths with a blank: another
# checkout would then follow the changes there, and not its own.
find_program(CCACHE ccache)
if(CCACHE)
  if(NOT CMAKE_SOURCE_DIR MATCHES "[ #]")
    set(shared CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1)
  endif()
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env ${shared}
      CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime CCACHE_DEPEND=1 ${CCACHE})
endif()
find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

# Most of a source's compile time goes into the templates of its headers, so the sources of a folder are compiled as
# one, in a quarter of the time. A folder with too many for that leaves its sub-folders to themselves.
# The generated file names its sources from the checkout's root: CMake's own would hold paths that defeat the cache.
function(add_folder target folder)
  file(GLOB_RECURSE sources RELATIVE ${CMAKE_SOURCE_DIR} ${folder}/*.cpp)
  list(LENGTH sources count)
  if(count GREATER 16)
    file(GLOB sources RELATIVE ${CMAKE_SOURCE_DIR} ${folder}/*.cpp)
    file(GLOB entries LIST_DIRECTORIES true RELATIVE ${CMAKE_SOURCE_DIR} ${folder}/*)
    foreach(entry IN LISTS entries)
      if(IS_DIRECTORY ${CMAKE_SOURCE_DIR}/${entry})
        add_folder(${target} ${entry})
      endif()
    endforeach()
  endif()
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  if(EACH_SOURCE_ALONE)
    target_sources(${target} PRIVATE ${sources})
  elseif(sources)
    list(TRANSFORM sources REPLACE ".+" "#include \"\\0\"\n")
    string(JOIN "" text ${sources})
    string(MAKE_C_IDENTIFIER ${folder} name)
    file(CONFIGURE OUTPUT folders/${name}.cpp CONTENT "${text}")
    target_sources(${target} PRIVATE ${CMAKE_BINARY_DIR}/folders/${name}.cpp)
  endif()
endfunction()

# Gives a target all sources of these folders but for a main.cpp.
function(add_folders target)
  foreach(folder IN LISTS ARGN)
    file(GLOB_RECURSE watched CONFIGURE_DEPENDS ${folder}/*.cpp)  # a new source is found without being asked for
    add_folder(${target} ${folder})
  endforeach()
endfunction()

# Defines `const char* NAME` in a target: a text that changes whenever a file in the folder does.
function(digest_of_sources target name folder)
  cmake_parse_arguments(arg "" "EXCEPT" "" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp ${folder}/*.h)
  if(arg_EXCEPT)
    list(FILTER sources EXCLUDE REGEX "${folder}(${arg_EXCEPT})")
  endif()
  set(script ${CMAKE_SOURCE_DIR}/cmake/digest.cmake)
  add_custom_command(OUTPUT digests/${name}.cpp DEPENDS ${sources} ${script} VERBATIM
                     COMMAND ${CMAKE_COMMAND} -DNAME=${name} "-DSOURCES=${sources}" -P ${script})
  target_sources(${target} PRIVATE ${CMAKE_BINARY_DIR}/digests/${name}.cpp)
endfunction()

function(library name)
  cmake_parse_arguments(arg "" "" "FOLDERS;USES" ${ARGN})
  add_library(${name} STATIC)
  add_folders(${name} ${arg_FOLDERS})
  target_link_libraries(${name} PUBLIC ${arg_USES})
endfunction()

function(tests name)
  cmake_parse_arguments(arg "" "" "FOLDERS;USES" ${ARGN})
  add_executable(${name})
  add_folders(${name} ${arg_FOLDERS})
  target_include_directories(${name} PRIVATE tests)
  target_link_libraries(${name} ${arg_USES} GTest::gtest GTest::gtest_main)
  gtest_discover_tests(${name} NO_PRETTY_VALUES DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60
                       WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} PROPERTIES TIMEOUT 300)
endfunction()
