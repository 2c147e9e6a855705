#pragma once

namespace korvan {

// What the notice at the top of a shared run tells. Only the first two travel between players.
enum class TopInfoType { LOSE, CONTINUE, LEAVE_ROOM, CONNECTION_ERROR, TOO_OFTEN_IN_BACKGROUND };

enum class TopInfoTypeRaid { ACTIVITY, DEBUFF };

}
