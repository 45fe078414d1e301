# A room is a folder with a CMakeLists.txt of its own. Most rooms are parts of the game library and need
# one line there:
#
#   game_room(kvstore LINKS OpenSSL::Crypto)
#
# Rooms are compiled apart and joined into one shared library, as a phone's app would load it. Tests, tools
# and the desktop program link that library. Includes are written from platform/ and src/ on.

# Adds every folder below `top` that has a CMakeLists.txt, however deep.
function(add_rooms top)
  file(GLOB_RECURSE lists CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${top}/CMakeLists.txt)
  list(SORT lists)
  foreach(list_file ${lists})
    get_filename_component(folder ${list_file} DIRECTORY)
    add_subdirectory(${folder})
  endforeach()
endfunction()

# Building `target` builds what the rooms below `top` make as well.
function(bring_rooms target top)
  set(top_folder ${CMAKE_SOURCE_DIR}/${top})
  get_property(folders DIRECTORY ${CMAKE_SOURCE_DIR} PROPERTY SUBDIRECTORIES)
  foreach(folder ${folders})
    cmake_path(IS_PREFIX top_folder ${folder} is_below)
    get_property(made DIRECTORY ${folder} PROPERTY BUILDSYSTEM_TARGETS)
    if(is_below AND made)
      add_dependencies(${target} ${made})
    endif()
  endforeach()
endfunction()

# Compiles eight files as one, which halves the time: the files of a room give different things different names.
# Their list names no folder above the rooms, so that checkouts in other places share what ccache has kept.
function(join_sources variable)
  set(joined "")
  list(LENGTH ${variable} count)
  math(EXPR last "${count} - 1")
  foreach(first RANGE 0 ${last} 8)
    list(SUBLIST ${variable} ${first} 8 together)
    string(REPLACE ";${CMAKE_SOURCE_DIR}/" ";" together ";${together}")  # only where a path begins
    list(TRANSFORM together REPLACE "^[^/]+/(.*)$" "#include \"\\1\"\n")
    string(CONCAT content ${together})
    file(CONFIGURE OUTPUT joined${first}.cpp CONTENT "${content}" @ONLY)
    list(APPEND joined ${CMAKE_CURRENT_BINARY_DIR}/joined${first}.cpp)
  endforeach()
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${joined})  # made anew if they are deleted
  set(${variable} ${joined} PARENT_SCOPE)
endfunction()

# The code for the messages of a .proto file, which is included by the folder's name: "bake/BakeFile.pb.h".
function(generate_messages variable file)
  cmake_path(GET CMAKE_CURRENT_SOURCE_DIR FILENAME room)
  cmake_path(GET file STEM stem)
  set(folder ${CMAKE_BINARY_DIR}/generated/${room})
  set(messages ${folder}/${stem}.pb.cc ${folder}/${stem}.pb.h)
  add_custom_command(
    OUTPUT ${messages}
    COMMAND protobuf::protoc --cpp_out=${folder} -I${CMAKE_CURRENT_SOURCE_DIR} ${file}
    DEPENDS ${file} protobuf::protoc
    VERBATIM)
  set(${variable} ${messages} PARENT_SCOPE)
endfunction()

# The sources of this folder as a part of the game library. SUBFOLDERS takes in the folders below as well, MESSAGES
# a .proto file.
function(game_room name)
  cmake_parse_arguments(ROOM "SUBFOLDERS" "MESSAGES" "LINKS" ${ARGN})
  if(ROOM_MESSAGES)
    generate_messages(messages ${ROOM_MESSAGES})
    list(APPEND ROOM_LINKS protobuf::libprotobuf-lite)
  endif()
  if(ROOM_SUBFOLDERS)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS *.cpp)
  else()
    file(GLOB sources CONFIGURE_DEPENDS *.cpp)
  endif()
  if(NOT sources AND NOT messages)
    return()
  endif()
  if(JOINED AND sources)
    join_sources(sources)
  endif()
  add_library(${name} OBJECT ${sources} ${messages})
  if(JOINED)  # it takes joined files for headers
    target_compile_options(${name} PRIVATE -Wno-subobject-linkage)
  endif()
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/platform ${CMAKE_SOURCE_DIR}/src
                                            ${CMAKE_BINARY_DIR}/generated)
  target_link_libraries(${name} PUBLIC Threads::Threads ${ROOM_LINKS})
  use_headers(${name} standard_headers)
  set_property(GLOBAL APPEND PROPERTY GAME_ROOMS ${name})
endfunction()

# Joins all rooms so far into one shared library.
function(join_rooms name)
  get_property(rooms GLOBAL PROPERTY GAME_ROOMS)
  add_library(${name} SHARED)
  target_link_libraries(${name} PUBLIC ${rooms})
  set_target_properties(${name} PROPERTIES LINKER_LANGUAGE CXX)
  target_link_options(${name} PRIVATE $<$<NOT:$<BOOL:${SANITISED}>>:-Wl,--no-undefined>)
endfunction()
