# Resources that are made while the game is built. They land in build/PRESET/resources/, and the game finds
# them there as it finds those of resources/: by their path without ending.
#
#   game_materials(game_drawing materials)   materials/solid.mat becomes "Materials/solid"
#   game_pictures(corva_shell pictures)      pictures/Icons/bus.svg becomes "Icons/bus", as large as the
#                                            file's own width and height say
#   game_fonts(game_canvas)                  "Fonts/BarlowCondensed-Medium" and "Fonts/DejaVuSansCondensed"

set(GAME_RESOURCES ${CMAKE_BINARY_DIR}/resources)

# Whoever builds the target, or something that links to it, gets these files too.
function(game_needs_files target kind)
    add_custom_target(${target}_${kind} DEPENDS ${ARGN})
    add_dependencies(${target} ${target}_${kind})
endfunction()

function(game_materials target folder)
    find_program(MATC matc REQUIRED)
    file(GLOB materials CONFIGURE_DEPENDS ${folder}/*.mat)
    file(GLOB shared CONFIGURE_DEPENDS ${folder}/*.glsl)
    foreach(material ${materials})
        get_filename_component(name ${material} NAME_WE)
        set(made ${GAME_RESOURCES}/Materials/${name}.filamat)
        add_custom_command(OUTPUT ${made} DEPENDS ${material} ${shared} VERBATIM
            COMMAND ${CMAKE_COMMAND} -E make_directory ${GAME_RESOURCES}/Materials
            COMMAND ${MATC} --platform desktop --api opengl -o ${made} ${material})
        list(APPEND files ${made})
    endforeach()
    game_needs_files(${target} materials ${files})
endfunction()

function(game_pictures target folder)
    find_program(RSVG_CONVERT rsvg-convert REQUIRED)
    file(GLOB_RECURSE pictures CONFIGURE_DEPENDS ${folder}/*.svg)
    foreach(picture ${pictures})
        file(RELATIVE_PATH path ${CMAKE_CURRENT_SOURCE_DIR}/${folder} ${picture})
        string(REGEX REPLACE "svg$" "png" made ${GAME_RESOURCES}/${path})
        get_filename_component(made_folder ${made} DIRECTORY)
        add_custom_command(OUTPUT ${made} DEPENDS ${picture} VERBATIM
            COMMAND ${CMAKE_COMMAND} -E make_directory ${made_folder}
            COMMAND ${RSVG_CONVERT} -o ${made} ${picture})
        list(APPEND files ${made})
    endforeach()
    game_needs_files(${target} pictures ${files})
endfunction()

function(game_fonts target)
    set(fonts ${CMAKE_SOURCE_DIR}/setup/fonts)
    set(made ${GAME_RESOURCES}/Fonts/BarlowCondensed-Medium.ttf)
    add_custom_command(OUTPUT ${made} DEPENDS ${fonts}/fetch ${fonts}/package-lock.json VERBATIM
        COMMAND ${fonts}/fetch ${GAME_RESOURCES}/Fonts)
    game_needs_files(${target} fonts ${made})
endfunction()
