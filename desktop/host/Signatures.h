#pragma once

// The JNI signatures that many of the host's methods share.
namespace desktop::signatures {

inline constexpr auto PLAIN = "()V";
inline constexpr auto TAKES_TEXT = "(Ljava/lang/String;)V";
inline constexpr auto TAKES_TWO_TEXTS = "(Ljava/lang/String;Ljava/lang/String;)V";
inline constexpr auto GIVES_TEXT = "()Ljava/lang/String;";
inline constexpr auto GIVES_BOXED_LONG = "()Ljava/lang/Long;";
inline constexpr auto GIVES_INT = "()I";
inline constexpr auto GIVES_FLAG = "()Z";

}
