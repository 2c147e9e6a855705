#pragma once

namespace korvan {

struct TitleMachine;

// The way to the opening's battle when it begins at the title, without a loading scene.
class OpeningBattleRoad {
public:
    explicit OpeningBattleRoad(TitleMachine& title)
        : title(title)
    {
    }

    // Its states
    void doPrepareOpeningBattle();
    void doPrepareOpeningBattleAssets();
    void doReadyForOpening();
    void doOpeningBattle();

    static void startNovel();
    static void bikeLoading();

private:
    TitleMachine& title;
};

}
