/*
 * Reads the command line and either draws pictures onto one sheet or runs the build steps. Faults
 * from both arrive in main as exceptions and end with status 1, while a wrong call ends with 2.
 */
#include "content/builder/Steps.h"
#include "content/builder/drawing/ContactSheet.h"

#include <fmt/core.h>

#include <cstdio>

namespace {

constexpr const char* USAGE = R"(Usage: build-content SOURCE_DIR OUT_DIR                      builds the sample content
       build-content SOURCE_DIR --sheet SHEET.png PICTURE...  draws these pictures side by side
       build-content SOURCE_DIR --sheet SHEET.png             draws every look and icon
)";

int run(const std::vector<std::string>& arguments)
{
    using namespace content;
    if (arguments.size() >= 3 && arguments[1] == "--sheet") {
        const Build build(arguments[0], ".");
        // With nothing after the sheet's name this range is empty, which asks for the whole
        // catalogue.
        const std::vector<Path> pictures(arguments.begin() + 3, arguments.end());
        writeFile(arguments[2], pictures.empty() ? drawCatalogue(build) : drawContactSheet(build, pictures));
        return 0;
    }
    if (arguments == std::vector<std::string>{ "--help" }) {
        fmt::print("{}", USAGE);
        return 0;
    }
    // A second argument with dashes is a mistyped option, such as "--sheet" without its file, and
    // mustn't become an output folder.
    if (arguments.size() != 2 || arguments[1].starts_with("--")) {
        fmt::print(stderr, "{}", USAGE);
        return 2;
    }
    if (const int made = Build(arguments[0], arguments[1]).run(getSteps()))
        fmt::print("content: made {} files\n", made);
    return 0;
}

}

int main(int count, char** arguments)
{
    try {
        return run({ arguments + 1, arguments + count });
    } catch (const std::exception& fault) {
        fmt::print(stderr, "content error: {}\n", fault.what());
        return 1;
    }
}
