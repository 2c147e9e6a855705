// What the content host serves besides assets and master data: the files of content/host, each page set into the
// frame of page.html.
#include "content/builder/Steps.h"
#include "game/base/SourceFile.h"

#include <regex>

namespace content {

namespace {

void fillIn(std::string& frame, std::string_view field, const std::string& value)
{
    frame.replace(frame.find(field), field.size(), value);
}

std::string setIntoFrame(std::string frame, const Path& page)
{
    const std::string body = korvan::sourceFile::readText(page);
    std::smatch heading;
    if (!std::regex_search(body, heading, std::regex("<h1>(.*)</h1>")))
        throw std::runtime_error(page.string() + ": a page needs an <h1>, which is also its title");
    fillIn(frame, "$BODY", body);
    fillIn(frame, "$TITLE", heading[1]);
    return frame;
}

}

void buildHostFiles(Build& build)
{
    const Path sources = build.getSourceFolder() / "host";
    const Path host = build.getOutputFolder() / "host";
    // Or a page that is gone would be served on. The folders beside these belong to other steps.
    for (const auto& folder : std::filesystem::directory_iterator(sources))
        remove_all(host / folder.path().filename());
    for (const Path& file : build.findSources("host")) {
        const bool isPage = file.extension() == ".html";
        writeFile(host / file.lexically_relative(sources),
            isPage ? setIntoFrame(korvan::sourceFile::readText(build.getSourceFolder() / "page.html"), file)
                   : readFile(file));
    }
}

}
