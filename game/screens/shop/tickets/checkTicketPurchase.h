#pragma once

namespace storvex {
class Product;
}

namespace korvan {

// Whether the tickets that the player holds allow another purchase.
struct TicketCheck {
    // The keys of the texts that refuse it; null when it may go on.
    const char* title = nullptr;
    const char* message = nullptr;
    bool joinsAnotherTicket = false; // one of another kind still runs
};

TicketCheck checkTicketPurchase(const storvex::Product& product, long now);

}
