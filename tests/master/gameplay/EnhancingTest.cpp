/*
 * Checks what enhancing a unit yields and costs, how running campaigns weigh it, and how artifact
 * records are stored. The first test feeds plain structs to free functions; the other two first
 * set up a scheduled device.
 */
#include "game/master/growth/enhancing.h"
#include "game/master/campaigns/EnhanceCampaign.h"
#include "game/userdata/units/ArtifactBook.h"
#include "tests/master/gameplay/Gameplay.h"

namespace {

using namespace korvan;
using namespace korvan::enhancing;

TEST(Enhancing, WeighsTheSumAndCutsItOnce)
{
    const Material plain{ .experience = 101, .skillExperience = 5 };
    const Material kin{ .experience = 101, .skillExperience = 5, .sharesElement = true };
    const Material sphere{ .experience = 101, .skillExperience = 5, .sharesElement = true, .isSkillSphere = true };
    const Material copy{ .experience = 101, .skillExperience = 5, .breaksLimit = true };
    // Sharing an element adds half: 101 becomes 151.5 and 5 becomes 7.5, with fractions cut off. A
    // skill sphere gets no such bonus even if it shares the element. A copy that breaks the limit
    // gives no experience but keeps its skill experience, hence 101 and 10.
    const struct {
        std::vector<Material> materials;
        Weights weights;
        int experience;
        int skillExperience;
    } cases[] = {
        { {}, {}, 0, 0 },
        { { plain, kin, sphere }, {}, 101 + 151 + 101, 5 + 7 + 5 },
        { { copy, plain }, {}, 101, 10 },
        { { plain }, { .experience = 1.5f, .skillExperience = 1.5f }, 151, 7 },
    };
    for (const auto& [materials, weights, experience, skillExperience] : cases) {
        const Gains gains = getGains(materials, weights);
        EXPECT_EQ(std::pair(gains.experience, gains.skillExperience), std::pair(experience, skillExperience));
    }
    // 30 times 3 times 100 makes 9000, and a weight of 0.5 halves it.
    EXPECT_EQ(getPrice(30, 3, {}), 9000);
    EXPECT_EQ(getPrice(30, 3, { .sc1 = 0.5f }), 4500);
}

TEST(EnhanceCampaigns, StackExperienceButNoOtherBonus)
{
    ScheduledDevice device;
    EXPECT_EQ(EnhanceCampaign::getTotalExpWeight(), 1);

    Masters::put("enhance_campaign", R"([
        { "id": "9", "sc1_weight": 0.8, "exp_weight": 4.0 },
        { "id": "10", "sc1_weight": 0.5, "exp_weight": 1.5, "schedule_ids": ["open"] },
        { "id": "11", "exp_weight": 2.0 },
        { "id": "12", "exp_weight": 8.0, "schedule_ids": ["past"] }])");
    // Campaigns 11 and 10 apply, so experience is weighed by 2.0 times 1.5, which is 3. The other
    // weights do not stack: 0.5 comes from campaign 10, and a weight that neither names stays 1.
    EXPECT_THAT(each(EnhanceCampaign::getValidCampaigns(), &EnhanceCampaign::getID), ElementsAre("11", "10"));
    EXPECT_EQ(EnhanceCampaign::getTotalSc1Weight(), 0.5f);
    EXPECT_EQ(EnhanceCampaign::getTotalExpWeight(), 3);
    EXPECT_EQ(EnhanceCampaign::getTotalSkillExpWeight(), 1);
}

TEST(ArtifactBooks, OnlyTheSecondStatusIsGained)
{
    ScheduledDevice device;
    device.signIn();
    EXPECT_FALSE(ArtifactBook::get("3"));
    // Starting with the gained status shows that a later save overwrites it: the stored entry
    // follows the last one saved.
    for (int status : { 2, 0, 1, 3 }) {
        ArtifactBook entry(json::object({ { "artifact_master_id", "3" }, { "status", status } }).get());
        EXPECT_EQ(entry.getStatus(), status == 2 ? ArtifactBook::GAINED : ArtifactBook::NOT_GAINED) << status;
        EXPECT_TRUE(entry.save());
        EXPECT_EQ(ArtifactBook::get("3")->getStatus(), entry.getStatus());
    }
}

}
