/*
 * Declares the table of steps and the functions it points to, each of which makes its files
 * through the Build it is given.
 */
#pragma once

#include "content/builder/Build.h"

namespace content {

// Every step, in the order in which they run.
std::span<const Step> getSteps();

void copyOwnFiles(Build& build);
void buildTextTable(Build& build);
void buildPictures(Build& build);
void buildFonts(Build& build);
void buildParticles(Build& build);
void buildLayouts(Build& build);
void buildAnimations(Build& build);
void buildSounds(Build& build);
void buildHostFiles(Build& build);
void deliverAssets(Build& build);
void buildMasterArchive(Build& build);

}
