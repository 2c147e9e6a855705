/*
 * Shows the ticket that helps the player's enhancement or, when none is held, a button that offers
 * one on sale. getRequiredContentAssets names the pictures for both cases beforehand, and show
 * then fills the layout by the same two lookups. A tap on the button opens the shop dialog; if a
 * ticket is held when it is dismissed, the game returns to the root scene.
 */
#include "game/screens/growth/enhancing/MonthlyTicketPanel.h"

#include "engine/graphics/TextureCache.h"
#include "engine/graphics/nodes/Sprite.h"
#include "game/app/SceneBase.h"
#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/master/shops/MonthlyTicketMaster.h"
#include "game/master/shops/ProductMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/growth/enhancing/prediction.h"
#include "game/screens/shop/ShopMonthlyTicketDialog.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/widgets/Button.h"
#include "game/ui/widgets/setButtonPicture.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/shop/MonthlyTicket.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { BUY_TICKET = 7, TICKET_MESSAGE = 8, TICKET_ICON = 10, TICKET_FRAME = 11 };

std::shared_ptr<MonthlyTicketMaster> findHeldTicket(long time)
{
    // Null both when no ticket helps and when its label has no master data.
    const auto ticket = getHelpingTicket(time);
    return ticket ? getNamed<MonthlyTicketMaster>(ticket->getAmenityLabel()) : nullptr;
}

bool canBeOffered(const MonthlyTicketMaster& ticket)
{
    const enhancing::Weights weights = ticket.getEnhanceWeights();
    // A weight of 1 changes nothing. More experience helps, and so does a lower price: an sc1
    // weight of 0.5 is enough by itself. Without a button picture and a message the ticket is
    // still not offered.
    const bool helps = weights.experience > 1 || weights.skillExperience > 1 || weights.sc1 < 1;
    return helps && !ticket.getEnhanceButtonPath().empty() && !ticket.getEnhanceMessage().empty();
}

}

std::shared_ptr<MonthlyTicketMaster> MonthlyTicketPanel::getEnhanceMonthlyTicket(long time)
{
    std::shared_ptr<MonthlyTicketMaster> best;
    for (const auto& product : ProductMaster::getOnSale(time)) {
        const auto ticket = MonthlyTicketMaster::get(product->getAmenityLabel());
        // Only the weight of unit experience ranks the tickets. On a tie the product that comes
        // first stays, as the comparison is strict.
        if (canBeOffered(*ticket) && (!best || ticket->getEnhanceExpWeight() > best->getEnhanceExpWeight()))
            best = ticket;
    }
    return best;
}

void MonthlyTicketPanel::getRequiredContentAssets(AssetNames& files)
{
    const long now = Time::now();
    const auto held = findHeldTicket(now);
    const auto offered = getEnhanceMonthlyTicket(now);
    for (const std::string& path :
        { held ? held->getEnhanceIconPath() : "", offered ? offered->getEnhanceButtonPath() : "" }) {
        files.insert(path);
    }
}

void MonthlyTicketPanel::show(const AssetToken& token, LayoutLoaderNode& layout, long time)
{
    const auto held = findHeldTicket(time);
    // A held ticket without an icon shows neither icon, frame nor message, yet it still keeps the
    // offer below away.
    const bool helps = held && !held->getEnhanceIconPath().empty();
    layout.setChildrenVisible({ TICKET_ICON, TICKET_FRAME }, helps);
    layout.write(TICKET_MESSAGE, helps ? held->getEnhanceMessage() : "");
    if (helps)
        layout.child<Sprite>(TICKET_ICON)
            ->setTexture(TextureCache::getInstance().load(assetPath(token, held->getEnhanceIconPath())));

    // The lesson has no offer, so the guided player finds no button that leads to the shop.
    const auto offered = held || isEnhanceLesson() ? nullptr : getEnhanceMonthlyTicket(time);
    auto* button = layout.child<Button>(BUY_TICKET);
    button->setVisible(offered != nullptr);
    // Picture and tap handler are set only for a real offer, since `offered` is null otherwise.
    if (!offered)
        return;
    setButtonPicture(*button, assetPath(token, offered->getEnhanceButtonPath()));
    button->addTapHandler([this, time] { onMonthlyTicketPressed(time); });
}

// With a new ticket the player comes in again, so that the whole road goes by it.
void MonthlyTicketPanel::onMonthlyTicketPressed(long time)
{
    // Any monthly ticket counts here, not just one that helps enhancing. The test runs before the
    // shop opens and again when it is dismissed, both times for the moment given to show.
    const auto holdsTicket = [time] { return !UserData::getInstance()->getAllMonthlyTicket(time).empty(); };
    if (holdsTicket())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    openScreen(&scene, filesOf<ShopMonthlyTicketDialog>(), [=, this](const AssetToken& token) {
        const auto shop = ShopMonthlyTicketDialog::create(token);
        shop->setDismissedCallback(whileAlive(&scene, [holdsTicket] {
            if (holdsTicket())
                Director::getInstance().popToRootScene();
        }));
        // Kept as a weak reference, so the panel doesn't hold the dialog open; once it is gone,
        // lock() gives null and onResumed does nothing.
        dialog = shop;
        return shop;
    });
}

void MonthlyTicketPanel::onResumed()
{
    if (const auto shown = dialog.lock())
        shown->onResumed();
}

}
