# Reads the headers of the standard library once, not for every file. The sanitisers' build goes without, and so
# finds the file that forgot to include what it uses.
if(SANITISED)
  function(use_headers)
  endfunction()
  return()
endif()

# The set `name` of headers, read with the flags of those that will use it.
function(read_headers name)
  cmake_parse_arguments(SET "" "" "HEADERS;LINKS;OPTIONS" ${ARGN})
  set(nothing ${CMAKE_CURRENT_BINARY_DIR}/generated/nothing.cpp)
  file(CONFIGURE OUTPUT ${nothing} CONTENT "")
  # No two runs of the compiler make the same file of them, so ccache is shown their text instead.
  set(text ${CMAKE_CURRENT_BINARY_DIR}/CMakeFiles/${name}.dir/cmake_pch.hxx)
  # CMake writes these three, and again if they are deleted.
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${nothing} ${text} ${text}.cxx)
  add_custom_command(OUTPUT ${text}.gch.sum
    COMMAND ${CMAKE_CXX_COMPILER} -std=c++20 -E -P -dD -MD -MF ${text}.gch.sum.d -MQ ${text}.gch.sum
            -include ${text} ${nothing} -o ${text}.gch.sum
    DEPFILE ${text}.gch.sum.d
    COMMENT "Reading ${name}"
    VERBATIM)
  add_library(${name} OBJECT ${nothing} ${text}.gch.sum)
  target_link_libraries(${name} PRIVATE ${SET_LINKS})
  target_compile_options(${name} PRIVATE ${SET_OPTIONS})
  target_precompile_headers(${name} PRIVATE ${SET_HEADERS})
endfunction()

# GCC 12 forgets that these headers are the system's, and warns of overflows that cannot happen in its strings. The
# sanitisers' build keeps these warnings.
function(use_headers target name)
  target_precompile_headers(${target} REUSE_FROM ${name})
  target_compile_options(${target} PRIVATE -Wno-array-bounds -Wno-restrict -Wno-stringop-overflow
                         -Wno-stringop-overread)
endfunction()

# Those that at least a third of the files read; more would cost the others time.
set(headers <algorithm> <array> <cmath> <cstdint> <cstdio> <cstdlib> <functional> <map> <memory> <mutex> <optional>
    <set> <string> <unordered_map> <utility> <vector>)
read_headers(standard_headers HEADERS ${headers})
read_headers(test_headers HEADERS ${headers} <gtest/gtest.h> LINKS GTest::gtest OPTIONS -fPIE)
