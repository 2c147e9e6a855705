#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// Points from some quests to a help page: a web page among the assets, or a news entry.
class WalkthroughInformationMaster
    : public JsonRow<WalkthroughInformationMaster, MasterTypes::TYPE_WALKTHROUGH_INFORMATION> {
public:
    static constexpr char WALKTHROUGH_LINK_TYPE_ASSETSWEB[] = "assets-web";
    static constexpr char WALKTHROUGH_LINK_TYPE_NEWS[] = "news";

    using JsonRow::JsonRow;

    std::string getId() const { return text("id"); }
    std::string getPath() const { return text("path"); }
    std::vector<std::string> getScheduleIds() const { return texts("schedule_ids"); }
    std::vector<std::string> getQuestIdList() const { return texts("quest_id_list"); }
    std::string getLink() const { return text("link"); }
    std::string getNewsId() const { return text("news_id"); }

    static bool isContainQuestIdList(const std::vector<std::string>& questIds, const std::string& questId);

    // Looks for help that is open now. Writes its link, and with that either its path or its news id.
    static bool hasWalkthroughInfoByQuestMasterId(
        const std::string& questId, std::string* path, std::string* link, std::string* newsId);
};

}
