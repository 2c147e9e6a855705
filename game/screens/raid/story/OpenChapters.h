#pragma once

#include <string>

namespace korvan {

// How far the raids' story has opened, and what there is to tell about it. Its tower has a level for each chapter.
struct OpenChapters {
    int count = 0;
    std::string levelNovelId = {}; // the story of the tower's top level
    std::string chapterNovelId = {}; // that of a chapter which the player hasn't seen open before

    // `seen` is how many the player has seen open.
    static OpenChapters find(int seen = 0);
};

}
