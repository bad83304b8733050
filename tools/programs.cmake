# Tools for making the game and looking at it, one program each. They contain all classes that layouts name.

# Make pictures and sounds.
file(GLOB painter CONFIGURE_DEPENDS tools/art/paint/*.cpp)
program(art FROM ${painter} HOLDS engine-base tools-art USES PkgConfig::PAINT)
folder(tools/sound USES engine/base fmt::fmt)
program(sounds FROM tools/sound/make/main.cpp HOLDS engine-base tools-sound)

# Show parts of the game.
file(GLOB gallery CONFIGURE_DEPENDS tools/gallery/*.cpp)
program(gallery FROM ${gallery} game/developer_build.cpp HOLDS ${ENGINE} ${GAME} game-spare)
program(layout FROM tools/layout/main.cpp game/developer_build.cpp HOLDS ${ENGINE} ${GAME})
program(draw-layout FROM tools/layout/draw.cpp game/developer_build.cpp HOLDS ${ENGINE} ${GAME})
program(figures FROM tools/figures/main.cpp HOLDS ${ENGINE})
program(type FROM tools/type/main.cpp game/developer_build.cpp HOLDS ${ENGINE} ${GAME})
program(screens FROM tools/screens/main.cpp tools/screens/beginner.cpp tools/beginner/beginner.cpp
        game/developer_build.cpp HOLDS ${ENGINE} ${GAME})
add_dependencies(gallery tables)
add_dependencies(draw-layout tables)
add_dependencies(type tables)
add_dependencies(screens kestrune-server)

# Simulated players.
file(GLOB beginner CONFIGURE_DEPENDS tools/beginner/*.cpp)
program(beginner FROM ${beginner} game/developer_build.cpp HOLDS ${ENGINE} ${BATTLE})
program(console FROM tools/console/main.cpp game/developer_build.cpp HOLDS ${ENGINE} ${GAME})
program(evening FROM tools/evening/main.cpp tools/evening/chance.cpp tools/evening/losses.cpp tools/evening/waits.cpp
        tools/evening/fortnight.cpp tools/beginner/beginner.cpp game/developer_build.cpp HOLDS ${ENGINE} ${GAME} ${SERVER})
add_library(power-cut SHARED EXCLUDE_FROM_ALL tools/evening/power_cut.cpp)
add_dependencies(console kestrune-server)
add_dependencies(evening kestrune-server)

# Shows save files.
program(saves FROM tools/saves.cpp game/developer_build.cpp HOLDS ${ENGINE} ${GAME})
