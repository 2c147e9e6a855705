/*
 * Plays entries of one menu bank through SoundCore, most of them in the unlimited DEFAULT
 * container, while LEVEL_UP and RESULT_ITEM have containers that play one sound at a time. The
 * bank is opened at first use.
 */
#include "game/platform/sound/MenuSound.h"

#include "game/platform/sound/SoundCore.h"
#include "game/platform/sound/SoundFiles.h"

namespace korvan {

namespace {

constexpr auto BANK_NAME = "sound/se/MenuSound/button2.ckb";

// Rows are indexed by the BankEffect value, so both lists must change together.
struct Effect {
    std::string_view entry;
    SoundCore::SoundContainerType container = SoundCore::DEFAULT;
};

// In the order of MenuSound::BankEffect.
constexpr Effect EFFECTS[] = {
    { "decide01" },
    { "oldDecide01" },
    { "decide02" },
    { "decide03" },
    { "bikePurchase" },
    { "bikeEnhance" },
    { "bikeRecycle" },
    { "cancel" },
    { "levelUp", SoundCore::LEVEL_UP },
    { "resultItem", SoundCore::RESULT_ITEM },
    { "slide" },
    { "slide02" },
    { "locked" },
    { "tapToStart" },
    { "worldSelect" },
};

}

void MenuSound::play(BankEffect effect)
{
    if (effect < 0 || effect >= std::ssize(EFFECTS))
        return;
    const auto [entry, container] = EFFECTS[effect];
    SoundCore::getInstance()->playBankEffect(getInstance()->getBank(), entry, container);
}

engine::SoundPtr MenuSound::getCountUpSound()
{
    return engine::AudioSound::newBankSound(getInstance()->getBank(), "countup");
}

// The name resolves only once the asset list is loaded, and a button may be pressed before that.
const std::shared_ptr<const engine::AudioBank>& MenuSound::getBank()
{
    if (!hasTriedBank) {
        const std::string path = resolveSound(nullptr, BANK_NAME);
        // The flag is set only once a path is found: until then each call tries again, and
        // afterwards even a bank that won't open isn't retried.
        hasTriedBank = !path.empty();
        bank = openBank(path);
    }
    return bank;
}

}
