/*
 * Sets text as glyph outlines, row by row, and wraps them in SVG. Rows are measured in font units
 * first; then one scale, which suits the widest of them, brings all to picture units. Positions
 * inside the scaled group therefore stay in font units.
 */
#include "content/builder/drawing/Lettering.h"

#include "content/builder/drawing/Typeface.h"
#include "game/base/StringUtil.h"

#include <fmt/core.h>
#include <utf8.h>

namespace content {

namespace {

constexpr double LINE_HEIGHT = 1.25 * Typeface::UNITS_PER_EM;

struct Row {
    std::string paths;
    double width = 0;
};

Row setRow(const std::string& text, const Scope& settings)
{
    const double spacing = settings.number("spacing") * Typeface::UNITS_PER_EM;
    Row row;
    for (const char32_t character : utf8::utf8to32(text)) {
        const Glyph& glyph = Typeface::getGlyph(settings.value("weight"), character);
        row.paths += fmt::format(R"svg(<path transform="translate({})" d="{}"/>)svg", row.width, glyph.path);
        row.width += glyph.advance + spacing;
    }
    // The spacing goes between letters, so the one behind the last is taken back; otherwise
    // centred and right-aligned rows would sit off their place.
    row.width -= spacing;
    return row;
}

// How much of the free width lies left of a row.
double shareOf(const std::string& alignment)
{
    if (alignment != "left" && alignment != "center" && alignment != "right")
        throw std::runtime_error(alignment + " is no alignment");
    return alignment == "left" ? 0 : alignment == "center" ? 0.5 : 1;
}

}

std::string drawLettering(const Scope& settings)
{
    const double line = settings.number("line");
    // The outline sticks out by `line` on both sides and needs its share of the width.
    const double room = settings.number("w") - 2 * line;
    double scale = settings.number("size") / Typeface::UNITS_PER_EM;
    std::vector<Row> rows;
    for (const std::string& text : korvan::StringUtil::split(settings.value("text"), '\n')) {
        rows.push_back(setRow(text, settings));
        // The scale only ever shrinks, so earlier rows keep fitting. With room for 100, a row of
        // 4000 units at 0.05 would take 200, and the scale becomes 0.025.
        if (rows.back().width * scale > room)
            scale = room / rows.back().width;
    }

    std::string letters;
    // Centres the rows around the middle of the box: three rows have their baselines 1.25 em above
    // the drop, at it, and 1.25 em below.
    double baseline = Typeface::BASELINE_DROP * Typeface::UNITS_PER_EM - (rows.size() - 1) * LINE_HEIGHT / 2;
    for (const Row& row : rows) {
        const double left = (room / scale - row.width) * shareOf(settings.value("align"));
        letters += fmt::format(R"svg(<g transform="translate({} {})">{}</g>)svg", left, baseline, row.paths);
        baseline += LINE_HEIGHT;
    }

    Scope scope(&settings);
    scope.set("letters", letters);
    scope.set("scale", fmt::format("{}", scale));
    // All outlines come before all fills, so that no outline covers a neighbouring letter. A
    // stroke lies half inside its path, hence the doubled width, and is divided by the scale that
    // the group applies to it.
    return scope.fill(R"svg(
        <linearGradient id="{id}" gradientUnits="userSpaceOnUse" x2="0" y1="-700" y2="0">
            <stop stop-color="{color}"/><stop offset="1" stop-color="{bottom}"/>
        </linearGradient>
        <g transform="translate({line} {h/2}) skewX({-slant}) scale({scale})">
            <g fill="none" stroke="{outline}" stroke-width="{2*line/scale}">{letters}</g>
            <g fill="url(#{id})">{letters}</g>
        </g>)svg");
}

}
