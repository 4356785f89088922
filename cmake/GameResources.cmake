# Resources that are made while the game is built, whenever the target is built or something that links to
# it. The game finds them as it finds those of resources/: by their path without ending.
#
#   game_materials(game_drawing materials)   materials/solid.mat becomes "Materials/solid"
#   game_pictures(game_app Icons)            resources/Icons/bus.svg becomes "Icons/bus", as large as the
#                                            file's own width and height say
#   game_sounds(game_app Sounds Click)       content/sounds/maker makes "Sounds/Click"
#   game_fonts(game_canvas)                  "Fonts/BarlowCondensed-Medium" and "Fonts/DejaVuSansCondensed"
#
#   game_resource(game_drawing Skies/day.sky DEPENDS sky_maker COMMAND sky_maker day FILE)
#                                            any other file; in the command, FILE stands for where it goes

function(game_resource target file)
    cmake_parse_arguments(ARG "" "" "DEPENDS;COMMAND" ${ARGN})
    set(made ${CMAKE_BINARY_DIR}/resources/${file})
    get_filename_component(folder ${made} DIRECTORY)
    file(MAKE_DIRECTORY ${folder})
    list(TRANSFORM ARG_COMMAND REPLACE ^FILE$ ${made})
    add_custom_command(OUTPUT ${made} DEPENDS ${ARG_DEPENDS} COMMAND ${ARG_COMMAND} VERBATIM)

    string(MAKE_C_IDENTIFIER ${file} name)
    add_custom_target(${name} DEPENDS ${made})
    add_dependencies(${target} ${name})
endfunction()

function(game_materials target folder)
    find_program(MATC matc REQUIRED)
    file(GLOB materials CONFIGURE_DEPENDS ${folder}/*.mat)
    file(GLOB shared CONFIGURE_DEPENDS ${folder}/*.glsl)
    foreach(material ${materials})
        get_filename_component(name ${material} NAME_WE)
        game_resource(${target} Materials/${name}.filamat DEPENDS ${material} ${shared}
            COMMAND ${MATC} --platform desktop --api opengl -o FILE ${material})

        # Lit ones have a copy for machines without a graphics card, and the ground a second one for rain.
        file(STRINGS ${material} lit REGEX "Lit.glsl")
        file(STRINGS ${material} wet REGEX "ifdef WET")
        if(lit)
            game_resource(${target} Materials/lean_${name}.filamat DEPENDS ${material} ${shared}
                COMMAND ${MATC} --platform desktop --api opengl -D LEAN=1 -o FILE ${material})
        endif()
        if(wet)
            game_resource(${target} Materials/lean_wet_${name}.filamat DEPENDS ${material} ${shared}
                COMMAND ${MATC} --platform desktop --api opengl -D LEAN=1 -D WET=1 -o FILE ${material})
        endif()
    endforeach()
endfunction()

function(game_pictures target)
    find_program(RSVG_CONVERT rsvg-convert REQUIRED)
    set(resources ${CMAKE_SOURCE_DIR}/resources)
    list(TRANSFORM ARGN REPLACE "(.+)" "${resources}/\\1/*.svg" OUTPUT_VARIABLE patterns)
    file(GLOB pictures CONFIGURE_DEPENDS RELATIVE ${resources} ${patterns})
    foreach(picture ${pictures})
        string(REGEX REPLACE "svg$" "png" made ${picture})
        set(picture ${resources}/${picture})
        game_resource(${target} ${made} DEPENDS ${picture} COMMAND ${RSVG_CONVERT} -o FILE ${picture})
    endforeach()
endfunction()

function(game_sounds target folder)
    foreach(sound ${ARGN})
        game_resource(${target} ${folder}/${sound}.ogg DEPENDS sound_maker COMMAND sound_maker ${sound} FILE)
    endforeach()
endfunction()

function(game_fonts target)
    set(fonts ${CMAKE_SOURCE_DIR}/setup/fonts)
    game_resource(${target} Fonts/BarlowCondensed-Medium.ttf DEPENDS ${fonts}/fetch ${fonts}/package-lock.json
        COMMAND ${fonts}/fetch FILE)
endfunction()
