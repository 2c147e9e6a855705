#pragma once

#include <string_view>

// The smallest sound files of each text format. Their picture is "page.png", 40 by 40 pixels.
namespace samples {

constexpr std::string_view SHEET = R"(<plist><dict><key>frames</key><dict>
<key>top.png</key><dict><key>frame</key><string>{{0,0},{40,20}}</string></dict>
<key>turned.png</key><dict><key>frame</key><string>{{0,0},{40,20}}</string><key>rotated</key><true/></dict>
<key>trimmed.png</key><dict><key>frame</key><string>{{0,0},{20,20}}</string>
    <key>offset</key><string>{20,-10}</string><key>sourceSize</key><string>{60,40}</string></dict>
</dict><key>metadata</key><dict><key>textureFileName</key><string>page.png</string></dict></dict></plist>)";

// Every letter is 10 points wide and shows the picture's bottom right quarter.
constexpr std::string_view FONT = R"(info face="Blocks" size=20
common lineHeight=20 base=16 pages=1
page id=0 file="page.png"
chars count=6
char id=32 x=0 y=0 width=0 height=0 xoffset=0 yoffset=0 xadvance=10 page=0
char id=97 x=25 y=25 width=10 height=10 xoffset=0 yoffset=5 xadvance=10 page=0
char id=98 x=25 y=25 width=10 height=10 xoffset=0 yoffset=5 xadvance=10 page=0
char id=86 x=25 y=25 width=10 height=10 xoffset=0 yoffset=5 xadvance=10 page=0
char id=23383 x=25 y=25 width=10 height=10 xoffset=0 yoffset=5 xadvance=10 page=0
char id=12290 x=25 y=25 width=10 height=10 xoffset=0 yoffset=5 xadvance=10 page=0
kerning first=86 second=97 amount=-3
)";

// Ten a second fly to the right at 100 points a second, for one second each.
constexpr std::string_view PARTICLES = R"(<plist><dict>
<key>maxParticles</key><integer>10</integer><key>duration</key><real>2</real>
<key>particleLifespan</key><real>1</real><key>speed</key><real>100</real>
<key>startParticleSize</key><real>30</real><key>finishParticleSize</key><real>-1</real>
<key>textureFileName</key><string>page.png</string></dict></plist>)";

}
