/*
 * Stands in for a payment service, with a book for each player in one JSON file: orders, tickets,
 * history, age and alert. An order is placed by `order`, marked by `pay` and settled by `finish`,
 * which extends the ticket and writes the history. Products are read from the server's tables at
 * each request. The mutex guards the books; `finish` and `registerAge` call methods that lock it
 * again, so it has to be recursive, while getBook, open, save and extendTicket rely on the
 * caller's lock.
 */
#include "desktop/host/PretendShop.h"

#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "game/master/row/JsonFields.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/clock/parseDateTime.h"
#include "game/userdata/shop/MonthlyTicket.h"

#include <fmt/chrono.h>

namespace desktop {

using namespace korvan;

namespace {

// What the game server sells for money, and what only the payment service sells.
constexpr const char* PRODUCT_FILES[] = { "gem_shop.json", "ticket_shop.json" };

// The names of the sections in a player's book. They are in the saved file, so renaming one would
// lose sight of what is stored under it.
constexpr char ORDERS[] = "orders";
constexpr char TICKETS[] = "tickets";
constexpr char HISTORY[] = "history";
constexpr char AGE[] = "age";
constexpr char ALERT[] = "alert";

// An order moves through these states in this order. They are saved as well, so a renamed state
// would strand the orders that wait in it.
constexpr char ORDERED[] = "ordered";
constexpr char PAID[] = "paid";
constexpr char FINISHED[] = "finished";

constexpr int LONGEST_TICKET_DAYS = 180;

JsonFields fieldsOf(json_t* object)
{
    return JsonFields(json::share(object));
}

// One JSON text for each row, the form in which the getters of the payment records read their
// objects.
JavaValue::List textsOf(const json_t* rows)
{
    JavaValue::List texts;
    for (const json_t* row : json::items(rows))
        texts.emplace_back(json::dump(row));
    return texts;
}

std::string describe(long time)
{
    // Local time, in the form that parseDateTime reads back when a ticket is extended.
    return fmt::format("{:%Y-%m-%d %H:%M:%S}", fmt::localtime(time));
}

int ageAt(long now, const std::string& birthday)
{
    int year = 0;
    int month = 0;
    int day = 0;
    std::sscanf(birthday.c_str(), "%d-%d-%d", &year, &month, &day);
    const Time::Date today = Time::createDate(now);
    // One less if this year's birthday is still to come. Someone born on 2008-05-20 is 2024 - 2008
    // - 1 = 15 on 2024-05-19, as (5, 19) < (5, 20), and 16 a day later.
    return today.year - year - (std::pair(today.month, today.day) < std::pair(month, day) ? 1 : 0);
}

int groupOf(int age)
{
    // Group 1 is under 16, group 2 is 16 to 19 and group 3 is 20 and over; registerAge counts the
    // first two as minors.
    return age < 16 ? 1 : age < 20 ? 2 : 3;
}

}

// The books are read by way of bookPath, as `path` has been moved from by then, so bookPath must
// be declared before them.
PretendShop::PretendShop(const std::string& projectFolder, std::string path)
    : productFolder(projectFolder + "/server/data/tables/")
    , bookPath(std::move(path))
    , books(json::parse(engine::files::read(bookPath).value_or("")))
{
    // A file that is absent or holds no JSON object leaves empty books, which the next save writes
    // in its place.
    if (!json_is_object(books.get()))
        books = json::object();
}

JsonPtr PretendShop::getBook() const
{
    const std::string player = "player " + UserData::getInstance()->getID();
    // The first access creates the book, even from a method that only reads. The object is shared
    // with `books`, so changes to it are what save writes.
    if (!json_object_get(books.get(), player.c_str()))
        json::set(books, player, json::object());
    return json::share(json_object_get(books.get(), player.c_str()));
}

// The pointer is borrowed from the books and must not be released. `empty` is used only if the
// section doesn't exist yet, and so fixes whether it is an array or an object.
json_t* PretendShop::open(const char* section, JsonPtr empty) const
{
    const JsonPtr book = getBook();
    if (!json_object_get(book.get(), section))
        json::set(book, section, empty);
    return json_object_get(book.get(), section);
}

void PretendShop::save() const
{
    if (!engine::files::write(bookPath, json::dump(books)))
        engine::logError("{} can't be written, so what was bought or set lasts only as long as this run", bookPath);
}

JavaValue::List PretendShop::getProducts() const
{
    JavaValue::List products;
    for (const char* file : PRODUCT_FILES) {
        const JsonPtr rows = json::parse(engine::files::read(productFolder + file).value_or(""));
        for (auto [id, row] : json::members(rows.get())) {
            // The table's price is read as text and becomes a number; `{:g}` then drops needless
            // decimals, so "120" gives 120.0 and "¥120".
            const double price = std::atof(fieldsOf(row).text("price").c_str());
            const JsonPtr product = json::deepCopy(row);
            json::set(product, "price", price);
            json::set(product, "formatted_price", fmt::format("¥{:g}", price));
            json::set(product, "charge", fieldsOf(row).integer("charge_gem"));
            // Paid and free gems together: 100 charged and 20 on top make 120.
            json::set(
                product, "total_amount", fieldsOf(row).integer("charge_gem") + fieldsOf(row).integer("increase_gem"));
            products.emplace_back(json::dump(product));
        }
    }
    return products;
}

JsonPtr PretendShop::findProduct(const std::string& id) const
{
    for (const JavaValue& text : getProducts()) {
        if (JsonPtr product = json::parse(text.text()); JsonFields(product).text("id") == id)
            return product;
    }
    return nullptr;
}

PretendShop::Outcome PretendShop::order(const std::string& productId, std::string& purchaseId)
{
    std::lock_guard lock(mutex);
    const JsonFields product(findProduct(productId));
    if (!product.getSource())
        return UNKNOWN_PRODUCT;

    const auto held = UserData::getInstance()->getMonthlyTicket(product.text("amenity_label"));
    // The latest end that the held ticket may have if the new days are still to fit into 180. For
    // a ticket of 30 days that is 150 days from now, so one that runs for 151 more is refused.
    const long end = Time::now() + (LONGEST_TICKET_DAYS - product.integer("ticket_valid_days")) * Time::DAY;
    if (held && held->getTicketEndDatetime() > end)
        return TICKET_TOO_LONG;

    json_t* orders = open(ORDERS, json::array());
    // Finished orders stay in the list, so its length yields a number that this player hasn't had:
    // after two orders comes "order-3".
    purchaseId = fmt::format("order-{}", json_array_size(orders) + 1);
    // With the product as it is sold now, whatever becomes of it until the order is finished.
    json::append(orders,
        json::object({ { "id", purchaseId }, { "product_id", productId }, { "product", product.getSource() },
            { "state", ORDERED } }));
    save();
    return DONE;
}

PretendShop::Outcome PretendShop::pay(const std::string& purchaseId)
{
    std::lock_guard lock(mutex);
    for (json_t* order : json::items(open(ORDERS, json::array()))) {
        if (fieldsOf(order).text("id") != purchaseId)
            continue;
        // Setting a finished order back to paid would make `finish` book it a second time. Paying
        // twice before that changes nothing.
        if (fieldsOf(order).text("state") == FINISHED)
            return ALREADY_FINISHED;
        json::set(order, "state", PAID);
        save();
        return DONE;
    }
    return NOTHING_TO_FINISH;
}

// Orders once named their product only, and may still wait to be finished.
JsonPtr PretendShop::findOrdered(const JsonPtr& order) const
{
    const JsonFields fields(order);
    return fields.has("product") ? fields.object("product").getSource() : findProduct(fields.text("product_id"));
}

PretendShop::Outcome PretendShop::finish()
{
    std::lock_guard lock(mutex);
    Outcome outcome = NOTHING_TO_FINISH;
    // Settles the paid orders one by one, the oldest first. Each round has to mark its order as
    // finished, or the search would return the same one for ever.
    while (const JsonPtr order = findUnfinished()) {
        const JsonFields product(findOrdered(order));
        extendTicket(product.getSource().get());
        json::set(order, "state", FINISHED);
        const JsonPtr booking = json::object({
            { "date", describe(Time::now()) },
            { "reason", product.text("name") },
            { "charge", product.integer("charge_gem") },
            { "free", product.integer("increase_gem") },
            { "price", product.number("price") },
            { "formatted_price", product.text("formatted_price") },
        });
        // Placed in front, so the history runs from newest to oldest. The insertion takes over one
        // reference, hence the extra one for it beside the one that `booking` releases.
        json_array_insert_new(open(HISTORY, json::array()), 0, json_incref(booking.get()));
        outcome = DONE;
    }
    // Writes the tickets, states and history of all rounds at once.
    save();
    return outcome;
}

JsonPtr PretendShop::findUnfinished() const
{
    std::lock_guard lock(mutex);
    for (json_t* order : json::items(open(ORDERS, json::array()))) {
        if (fieldsOf(order).text("state") == PAID)
            return json::share(order);
    }
    return nullptr;
}

// A ticket that still runs is prolonged. The game may hold one that another shop has sold, and may not have heard of
// one from here.
void PretendShop::extendTicket(const json_t* bought)
{
    const JsonFields product(json::deepCopy(bought));
    const std::string label = product.text("amenity_label");
    // A product without a label is no ticket, so there is nothing to extend.
    if (label.empty())
        return;

    long start = Time::now();
    long end = start;
    // Keeps the period that ends last and ignores those already over. With today as day 100 and 30
    // days bought, a ticket from day 90 to 120 becomes 90 to 150, while one that ended on day 95
    // gives way to a new one from 100 to 130.
    const auto prolong = [&](long heldSince, long heldUntil) {
        if (heldUntil < end)
            return;
        start = heldSince;
        end = heldUntil;
    };
    if (const auto held = UserData::getInstance()->getMonthlyTicket(label))
        prolong(held->getTicketStartDatetime(), held->getTicketEndDatetime());

    json_t* tickets = open(TICKETS, json::array());
    // Runs backwards because a removal shifts the rows behind it. The old rows of this label go,
    // and the single one appended below replaces them.
    for (size_t index = json_array_size(tickets); index-- > 0;) {
        const JsonFields ticket = fieldsOf(json_array_get(tickets, index));
        if (ticket.text("amenity_label") != label)
            continue;
        prolong(parseDateTime(ticket.text("ticket_start_datetime")), parseDateTime(ticket.text("ticket_end_datetime")));
        json_array_remove(tickets, index);
    }
    end += product.integer("ticket_valid_days") * Time::DAY;
    json::append(tickets,
        json::object({ { "amenity_label", label }, { "ticket_start_datetime", describe(start) },
            { "ticket_end_datetime", describe(end) }, { "valid_days", product.integer("ticket_valid_days") } }));
}

// The game server sells tickets too, and the real service would know.
JavaValue::List PretendShop::getTickets() const
{
    std::lock_guard lock(mutex);
    for (json_t* ticket : json::items(open(TICKETS, json::array()))) {
        const auto held = UserData::getInstance()->getMonthlyTicket(fieldsOf(ticket).text("amenity_label"));
        // The end only ever moves later. The change stays in memory until something else saves the
        // books.
        if (held && held->getTicketEndDatetime() > parseDateTime(fieldsOf(ticket).text("ticket_end_datetime")))
            json::set(ticket, "ticket_end_datetime", describe(held->getTicketEndDatetime()));
    }
    return textsOf(open(TICKETS, json::array()));
}

JavaValue::List PretendShop::getHistory() const
{
    std::lock_guard lock(mutex);
    return textsOf(open(HISTORY, json::array()));
}

double PretendShop::getSpent() const
{
    std::lock_guard lock(mutex);
    double sum = 0;
    for (json_t* entry : json::items(open(HISTORY, json::array())))
        sum += fieldsOf(entry).number("price");
    return sum;
}

PretendShop::Outcome PretendShop::registerAge(bool isMinor, const std::string& birthday)
{
    std::lock_guard lock(mutex);
    // No birthday stands for an adult, so a minor has to give one.
    const int group = birthday.empty() ? 3 : groupOf(ageAt(Time::now(), birthday));
    // The claim has to fit the birthday: at 17 the group is 2, so `isMinor` must be true.
    if (isMinor != (group < 3))
        return CONTRADICTING_AGE;
    // A minor can repeat the known birthday but not change it. The group is that of today, so the
    // rule ends when the player turns 20.
    if (const Age known = getAge(); !known.birthday.empty() && known.group < 3 && known.birthday != birthday)
        return MINOR_STAYS;
    json::set(getBook(), AGE, json::object({ { "birthday", birthday }, { "is_adult", !isMinor } }));
    save();
    return DONE;
}

PretendShop::Age PretendShop::getAge() const
{
    std::lock_guard lock(mutex);
    const JsonFields age = JsonFields(getBook()).object(AGE);
    const std::string birthday = age.text("birthday");
    // Without a birthday the group is 3 for a declared adult and 0 if no age is registered.
    if (birthday.empty())
        return { age.flag("is_adult") ? 3 : 0, "" };
    // Worked out at each request and not stored, so the group rises as the player gets older.
    return { groupOf(ageAt(Time::now(), birthday)), birthday };
}

PretendShop::Alert PretendShop::getAlert() const
{
    std::lock_guard lock(mutex);
    const JsonFields alert = JsonFields(getBook()).object(ALERT);
    return { alert.flag("is_on"), alert.number("threshold") };
}

void PretendShop::setAlert(const Alert& alert)
{
    std::lock_guard lock(mutex);
    // Replaces the whole section, so the switch and the threshold are set together.
    json::set(getBook(), ALERT, json::object({ { "is_on", alert.isOn }, { "threshold", alert.threshold } }));
    save();
}

}
