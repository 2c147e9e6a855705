#pragma once

// The numbers with which operations end, and with which errors and warnings are reported.
namespace relay::code {

inline constexpr int OK = 0;

// The relay's
inline constexpr int BAD_REQUEST = -2;
inline constexpr int UNKNOWN_REGION = 32756;
inline constexpr int NO_SUCH_ROOM = 32758;
inline constexpr int RELAY_FULL = 32762;
inline constexpr int ROOM_CLOSED = 32764;
inline constexpr int ROOM_FULL = 32765;
inline constexpr int ROOM_NAME_TAKEN = 32766;
inline constexpr int PROPERTIES_FULL = 32768; // a change of them was left out
inline constexpr int UNKNOWN_APPLICATION = 32767;

// The client's
inline constexpr int UNREACHABLE = 1023;
inline constexpr int TOO_LARGE_TO_SEND = 1030;
inline constexpr int TOO_MUCH_UNREAD = 1035;
inline constexpr int CONNECTION_LOST = 1040;

}
