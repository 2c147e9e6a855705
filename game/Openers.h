#pragma once

#include "game/base/Opener.h"

#include <string>

// Everything that a lower layer opens or asks above itself. `fillOpeners`, which the application's start-up calls,
// is the one place that fills these and so the only one that sees every area. A test fills what it wants to watch.
namespace korvan::openers {

// Which kind of scene runs

inline Question<bool()> isTitleSceneRunning;
inline Question<bool()> isDownloadSceneRunning;
inline Question<bool()> isHomeSceneRunning;
inline Question<bool()> isGachaTopSceneRunning;
inline Question<bool()> isBattleSceneRunning;

// Title and start-up

inline Opener<> returnToTitle{ "returnToTitle" };
inline Question<bool()> isOpeningPlaying;

// Home

inline Opener<> returnToHome{ "returnToHome" };

// The player's data has changed

// The master data has changed

// Battle and results

// Quests and stories

// Units and decks

// Gacha and shop

// Events, rooms and friends

// Other menu and account

}
