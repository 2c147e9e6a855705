#pragma once

#include "game/assets/AssetToken.h"

namespace korvan {

class InvasionSectionMaster;

// The page about a section, on the content host or in the news. It has one only while it is on display; null has none.
void addSectionPageAssets(AssetNames& files);
bool hasSectionPage(const InvasionSectionMaster* information);
void openSectionPage(const AssetToken& token, const InvasionSectionMaster& information);

}
