# Chosen before project(): the compiler, and a cache in front of it where there is one.

if(NOT CMAKE_CXX_COMPILER AND NOT DEFINED ENV{CXX})
    find_program(CMAKE_CXX_COMPILER NAMES clang++-19 clang++ REQUIRED)
endif()

set(take_turn ${CMAKE_SOURCE_DIR}/scripts/take-turn)
set(CMAKE_CXX_COMPILER_LAUNCHER ${take_turn})

find_program(CCACHE ccache)
if(CCACHE)
    set(prefix CCACHE_PREFIX=${take_turn})
    if(take_turn MATCHES " ")
        # The cache would split the path, so it looks for the name instead. Nor can it make the headers' paths relative, by
        # which other checkouts would get what was compiled with the headers of this one: so it shares nothing.
        set(prefix CCACHE_PREFIX=take-turn CCACHE_PATH=${CMAKE_SOURCE_DIR}/scripts CCACHE_NAMESPACE=${CMAKE_SOURCE_DIR})
    endif()
    # Paths are made relative and the precompiled header is known by its ".sum", so that all checkouts share results. The
    # compiler's own list of headers spares the cache a preprocessor run for each new result. Nothing is kept whose headers
    # have changed since the compiler began, as in a checkout that moves to another commit while it builds.
    set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1
        CCACHE_DEPEND=1 CCACHE_SLOPPINESS=time_macros ${prefix} ${CCACHE})
endif()
