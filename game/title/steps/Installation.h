#pragma once

namespace korvan {
struct GameServerError;
}

// What the device holds from earlier starts, as far as the start-up decides by it or clears it away.
namespace korvan::installation {

// The snapshot of a run that was interrupted.
bool hasSavedRun();
void deleteSavedRun();
// False when the current deck has a unit with which that run didn't begin.
bool savedRunFitsDeck();
// Whether this refusal means that the run can never be resumed.
bool endsSavedRun(const GameServerError& error);

// The current asset list, or a new one that waits.
bool hasAssetList();

// After an update of the application: drops what the older one has downloaded or saved, and notes the new version.
void forgetOlderApplication();

// Has the master data fetched again when the rows that every player needs are missing.
void checkMasterData();

// Makes the server see the master data as outdated. The tables stay until new ones replace them.
void requireMasterUpdate();

// Deletes the tables of the stored version, and the saved run that was made with them.
void deleteMasterData();

// Deletes every download: assets and master data.
void deleteDownloads();

// Loads the text table that came with the application.
bool loadPackagedTexts();

}
