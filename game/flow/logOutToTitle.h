#pragma once

namespace korvan {

// Back to the title, as the publisher's SDK wants to hear of it. With `endsSession`, the player logs in anew there.
void logOutToTitle(bool endsSession = true);

}
