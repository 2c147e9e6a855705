#pragma once

#include "desktop/host/MethodTable.h"

// The payment service's Java classes that are plain records. Their objects hold a JSON text, of which each getter reads
// a member.
namespace desktop::paymentRecords {

inline constexpr char PRODUCT[] = "net/olvane/storvex/payment/shop/Product";
inline constexpr char TICKET[] = "net/olvane/storvex/payment/shop/Ticket";
inline constexpr char PORTION[] = "net/olvane/storvex/payment/depositbook/FixedTermBalance";
inline constexpr char TRANSACTION[] = "net/olvane/storvex/payment/depositbook/Transaction";

void defineIn(MethodTable& methods);

}
