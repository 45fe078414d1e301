# Copies texts that the game reads as they are from this folder into `folder`, and appends them to the list
# `variable`. A mistake in one stops the build with file and line. Settings are held against the schemas here.
function(copy_texts variable folder)
  file(GLOB schemas CONFIGURE_DEPENDS *.schema.json)
  foreach(file ${ARGN})
    add_custom_command(OUTPUT ${folder}/${file}
      COMMAND copytext ${CMAKE_CURRENT_SOURCE_DIR}/${file} ${folder}/${file}
      DEPENDS copytext ${file} ${schemas}
      VERBATIM)
    list(APPEND ${variable} ${folder}/${file})
  endforeach()
  set(${variable} ${${variable}} PARENT_SCOPE)
endfunction()
