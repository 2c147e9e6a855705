/*
 * Looks a number up in a table and runs its repair, which reports through a callback whether the
 * game may go on. A list starts the repairs of all its numbers together, and each report raises
 * the list's count. The frame step compares that count with the number of codes, reports the joint
 * result and starts the next list.
 */
#include "game/flow/SupportCodes.h"

#include "engine/dispatch/Queue.h"
#include "game/app/openScreen.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AutoAsset.h"
#include "game/assets/LocalState.h"
#include "game/base/callIfSet.h"
#include "game/master/MasterData.h"
#include "game/screens/other/CustomerServiceDialog.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/userdata/appdata/AppDataSnapshot.h"
#include "game/userdata/appdata/AppDataVersion.h"
#include "game/userdata/storage/LocalStorage.h"

namespace korvan {

namespace {

using Done = std::function<void(bool mayGoOn)>;

void doNothing(const Done& done)
{
    done(true);
}

void deleteBattleSnapshot(const Done& done)
{
    AppData::getInstance()->deleteData(AppDataSnapshot::KEY_BATTLE);
    done(true);
}

void resetStorySelection(const Done& done)
{
    MainStoryManager::getInstance()->resetSelectData();
    done(true);
}

void emptyAssetFolder()
{
    // A host that names no folder leaves a path that may mean somebody else's files.
    std::string root = LocalStorage::getInstance()->getAssetFilePath("");
    // The search finds nothing in "" or "//", so neither gets as far as removeDirectory, while
    // "/data/x" does.
    if (root.find_first_not_of('/') == root.npos)
        return;

    LocalStorage::removeDirectory(root);
    LocalStorage::createDirectory(root);
    autoasset::LocalState(AssetFileUtils::getLocalStatePath()).reset();
}

void wipeAssets(const Done& done)
{
    autoasset::AutoAsset::getInstance()->reset([done] {
        // Deleting files can take long, so it leaves the main thread. The report returns there,
        // because it changes the list that the frame step reads.
        engine::globalQueue().async([done] {
            emptyAssetFolder();
            engine::mainQueue().async([done] { done(false); });
        });
    });
}

void wipeMasterData(const Done& done)
{
    MasterData::getInstance()->initAll(MasterData::ROW_CACHE_SIZE);
    // Has to come before the version is set to 0, as the folder is found by the version still
    // stored.
    LocalStorage::removeDirectory(MasterData::getFolderOfVersion(AppDataVersion::getMasterDataVersion()));
    AppDataVersion::setMasterDataVersion(0);
    done(false);
}

// Two sets of numbers are in use, and each repair answers to both.
struct Repair {
    int code;
    int otherCode;
    void (*run)(const Done&);
};

constexpr Repair REPAIRS[] = {
    { 9110010, 8059388, doNothing },
    { 9110020, 2656448, deleteBattleSnapshot },
    { 9110030, 5799916, resetStorySelection },
    { 9110040, 7055333, wipeAssets },
    { 9110050, 6672719, wipeMasterData },
};

}

void SupportCodes::execCsCode(int code, const Report& onDone)
{
    for (const Repair& repair : REPAIRS) {
        // For example, 9110020 and 2656448 both delete the battle's snapshot.
        if (code == repair.code || code == repair.otherCode)
            return repair.run([onDone](bool mayGoOn) { callIfSet(onDone, mayGoOn, CsCode::KNOWN); });
    }
    callIfSet(onDone, true, CsCode::UNKNOWN);
}

void SupportCodes::execCsCode(const std::vector<int>& codes, Report onDone)
{
    if (codes.empty())
        return;
    lists.push_back({ codes, std::move(onDone) });
    // With more than one, another list is still running, and updateExecCsCode starts this one in
    // its turn.
    if (lists.size() == 1)
        startFirstList();
}

void SupportCodes::showCustomerServiceDialog()
{
    openScreen(filesOf<CustomerServiceDialog>(), [](const AssetToken& token) {
        const auto dialog = CustomerServiceDialog::create(token);
        dialog->setAndroidBackButtonEnabled(false);
        dialog->show(ZOrder::TOP);
    });
}

void SupportCodes::updateExecCsCode()
{
    if (lists.empty() || lists.front().doneCount < lists.front().codes.size())
        return;

    // Called before the list is removed: a list that the callback adds then finds the queue
    // occupied and waits, instead of being started twice.
    callIfSet(lists.front().onDone, lists.front().mayGoOn, CsCode::KNOWN);
    lists.pop_front();
    if (!lists.empty())
        startFirstList();
}

void SupportCodes::startFirstList()
{
    CodeList& list = lists.front();
    for (int code : list.codes) {
        // The reference holds while lists are added behind, as a deque's push_back doesn't move
        // its elements, and this list is removed only after all its codes have reported.
        execCsCode(code, [&list](bool mayGoOn, CsCode) {
            // One false decides for the list: true, false, true ends as false. An unknown code
            // reports true and counts as done.
            list.mayGoOn = list.mayGoOn && mayGoOn;
            ++list.doneCount;
        });
    }
}

}
