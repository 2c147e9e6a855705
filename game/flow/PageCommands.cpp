/*
 * Turns links on a web page into actions of the game. runPageCommand strips the scheme, finds the
 * table entry whose start matches and hands the value behind it to that entry's function. The
 * functions check the id where they need to and then either close the page and take a road from
 * the home, or leave the page and do their work once it is dismissed. The gacha voice is the
 * exception: it plays while the page stays open.
 */
#include "game/flow/PageCommands.h"

#include "game/app/openScreen.h"
#include "game/app/web/WebViewLayer.h"
#include "game/app/web/YouTubeViewLayer.h"
#include "game/base/Deployment.h"
#include "game/base/callIfSet.h"
#include "game/master/MasterData.h"
#include "game/master/campaigns/EnhanceCampaign.h"
#include "game/master/gacha/Gacha2.h"
#include "game/master/music/MusicMaster.h"
#include "game/master/music/MusicOptionMaster.h"
#include "game/master/profiles/UnitVoiceMaster.h"
#include "game/master/story/SectionMaster.h"
#include "game/platform/links/UrlScheme.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/SoundCore.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"
#include "game/screens/events/RankingScene.h"
#include "game/screens/home/PageLinks.h"
#include "game/screens/story/NovelPlaybackScene.h"
#include "game/ui/dialogs/offerOutsideLink.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {

constexpr std::string_view SCHEME = "korvan-native://";

constexpr float MUSIC_UNDER_VOICE = 0.2f;
constexpr float LOWERING_SECONDS = 0.1f;
constexpr float RAISING_SECONDS = 0.5f;

bool isGachaOpen(const std::string& gachaId)
{
    const auto gacha = Gacha2::get(gachaId);
    return gacha && Schedule::canPlay(gacha->getScheduleIds());
}

// Master wraps the raw row to read its schedule, so type has to name the table that Master belongs
// to. An unknown id counts as closed.
template <class Master>
bool isOnSchedule(const char* type, const std::string& id)
{
    const auto row = findMasterRow(type, id);
    return row && Schedule::canPlay(Master(row).getScheduleIds());
}

// The host's view would stay in front of the home that `open` leads to.
void takeHomeRoad(WebViewLayer& page, void (*open)(const std::string&), const std::string& id)
{
    page.close();
    open(id);
}

// Whoever has opened the page hears of its end as ever, or would wait for it.
void leaveFor(WebViewLayer& page, const std::function<void()>& followUp)
{
    // The opener's callback is copied before the page goes. It runs after followUp, so the new
    // screen or dialog has been asked for by the time the opener goes on.
    page.leaveFor([followUp, onDismissed = page.getOnDismissedCallback()] {
        followUp();
        callIfSet(onDismissed);
    });
}

void offerCommunityPage(const AssetToken& token, const std::string& appAddress, const std::string& webPath)
{
    offerOutsideLink(token, Outside::App, [=] {
        // The app's address is tried first; if it cannot be opened, the web page of the same group
        // or category is.
        if (!UrlScheme::getInstance()->open(appAddress))
            UrlScheme::getInstance()->open("https://" + Deployment::current().communityHost + "/" + webPath);
    });
}

void playVideo(const AssetToken& token, const std::string& videoId, std::function<void()> onEnd)
{
    auto video = YouTubeViewLayer::create(token);
    video->setId(videoId);
    video->setOnDismissCallback(std::move(onEnd));
    video->show();
}

void playStory(const std::string& novelId, const std::function<void()>& onEnd)
{
    const auto option = MusicOptionMaster::get(UserSettings::getMusicOptionMasterId());
    const auto homeMusic = MusicMaster::get(option ? option->getMusicMasterId() : "");
    AssetNames files = filesOf<NovelPlaybackScene>(novelId);
    // The home's music is loaded along with the story, so that it can start from the same token
    // the moment the story ends.
    homeMusic->getRequiredAssets(files);

    openScreen(files, [=](const AssetToken& token) {
        NovelPlaybackScene::push(token, novelId, [=] {
            BgmEngine::getInstance()->play(token, homeMusic);
            callIfSet(onEnd);
        });
    });
}

void openGacha(WebViewLayer& page, const std::string& gachaId)
{
    if (isGachaOpen(gachaId))
        takeHomeRoad(page, pageLinks::openGacha, gachaId);
}

void openGachaProvisionPercentage(WebViewLayer& page, const std::string& gachaId)
{
    if (isGachaOpen(gachaId))
        takeHomeRoad(page, pageLinks::openGachaRates, gachaId);
}

void openGachaVoice(WebViewLayer& page, const std::string& unitVoiceId)
{
    static std::weak_ptr<void> voiceUnderWay; // held by the sound core until it has ended
    const auto voices = UnitVoiceMaster::get(unitVoiceId);
    SoundCore* sounds = SoundCore::getInstance();
    // A new voice is refused only while one started here is still playing. A voice from elsewhere
    // does not block it, and a leftover marker does not either once the channel is empty.
    if (!voices || (!voiceUnderWay.expired() && !sounds->isEmpty(SoundCore::UNIT_VOICE)))
        return;
    UnitVoiceEngine::getInstance()->sayRandomly(page.getToken(), voices->getGachaAcquirements());
    // Without a voice, nothing would ever raise the music again.
    if (sounds->isEmpty(SoundCore::UNIT_VOICE))
        return;

    // The value is never read; what counts is how long it lives. The completion callback holds it,
    // so voiceUnderWay expires when that callback is dropped.
    const auto voice = std::make_shared<bool>();
    voiceUnderWay = voice;
    BgmEngine::getInstance()->changeVolume(MUSIC_UNDER_VOICE, LOWERING_SECONDS);
    sounds->setRemoveCompletionCallback(SoundCore::UNIT_VOICE, [sounds, voice] {
        // The callback may come while another voice is still playing, and the music stays low
        // until the last one is gone.
        if (!sounds->isEmpty(SoundCore::UNIT_VOICE))
            return;
        // Clearing the callback may destroy this very lambda and its captures, so the line after
        // it uses none of them.
        sounds->setRemoveCompletionCallback(SoundCore::UNIT_VOICE, nullptr);
        BgmEngine::getInstance()->changeVolume(1, RAISING_SECONDS);
    });
}

void openEnhance(WebViewLayer& page, const std::string& campaignId)
{
    if (isOnSchedule<EnhanceCampaign>(MasterTypes::TYPE_ENHANCE_CAMPAIGN, campaignId))
        takeHomeRoad(page, pageLinks::openEnhance, campaignId);
}

void openSpecialQuest(WebViewLayer& page, const std::string& sectionId)
{
    if (isOnSchedule<SectionMaster>(MasterTypes::TYPE_SECTION, sectionId))
        takeHomeRoad(page, pageLinks::openSpecialQuest, sectionId);
}

void openRankingResult(WebViewLayer& page, const std::string& rankingId)
{
    // The ranking has to exist, but its schedule is not asked, unlike that of a gacha or a
    // campaign.
    if (findMasterRow(MasterTypes::TYPE_RANKING, rankingId))
        leaveFor(page, [rankingId] { RankingScene::open(rankingId); });
}

void openLobiGroup(WebViewLayer& page, const std::string& groupId)
{
    leaveFor(page, [groupId, token = page.getToken()] {
        offerCommunityPage(token, "lobi://group/" + groupId, "group/" + groupId);
    });
}

void openLobiCategory(WebViewLayer& page, const std::string& category)
{
    leaveFor(page, [category, token = page.getToken()] {
        offerCommunityPage(token, "lobi://public_groups_tree/?category=" + category, "category/" + category);
    });
}

void openNovel(WebViewLayer& page, const std::string& novelId)
{
    // The opener's callback is handed on to playStory and not run through leaveFor above, so it is
    // called when the story has ended and not when it begins.
    if (MasterData::getInstance()->getNovel(novelId))
        page.leaveFor([novelId, onDismissed = page.getOnDismissedCallback()] { playStory(novelId, onDismissed); });
}

void openYouTube(WebViewLayer& page, const std::string& videoId)
{
    // The token is captured so that the files stay held after the page is gone. The opener hears
    // back as soon as the video is shown, not at its end.
    leaveFor(page, [videoId, token = page.getToken()] { playVideo(token, videoId, nullptr); });
}

void openYouTubeUnderMaintenance(WebViewLayer& page, const std::string& videoId)
{
    // The address is read while the page still exists, so that the maintenance page can be shown
    // again after the video.
    page.leaveFor(
        [videoId, url = page.getUrl()] { playVideo(nullptr, videoId, [url] { WebViewLayer::showMaintenance(url); }); });
}

// start holds the command, the key and the equals sign, so the value begins right behind it.
struct Command {
    std::string_view start;
    void (*run)(WebViewLayer& page, const std::string& value);
};

// No start is the beginning of another, so the order of the entries does not matter.
constexpr Command COMMANDS[] = {
    { "gacha?gacha_id=", openGacha },
    { "gacha_provision_percentage?gacha_id=", openGachaProvisionPercentage },
    { "gacha_voice?unit_master_id=", openGachaVoice },
    { "enhance?enhance_campaign_id=", openEnhance },
    { "special_quest?section_id=", openSpecialQuest },
    { "ranking?ranking_id=", openRankingResult },
    { "lobi?group=", openLobiGroup },
    { "lobi?category=", openLobiCategory },
    { "novel?novel_id=", openNovel },
    { "youtube?video_id=", openYouTube },
    { "youtube?maintenance_video_id=", openYouTubeUnderMaintenance },
};

}

void runPageCommand(WebViewLayer& page, std::string_view address)
{
    if (!address.starts_with(SCHEME))
        return;
    address.remove_prefix(SCHEME.size());
    for (const Command& command : COMMANDS) {
        if (!address.starts_with(command.start))
            continue;
        const std::string_view rest = address.substr(command.start.size());
        // The value ends before a further equals sign, or runs to the end if there is none:
        // novel?novel_id=n12 gives n12. An empty value runs nothing.
        if (const std::string value(rest.substr(0, rest.find('='))); !value.empty())
            command.run(page, value);
        return;
    }
}

}
