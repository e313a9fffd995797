#include "assets/PlainFiles.h"

#include <fmt/core.h>

#include <cstdio>
#include <memory>

#include "engine/audio/SoundClip.h"
#include "engine/json/Value.h"

namespace ContentBuild {
namespace {

void PublishBytes(const Source& source, Blob data, Content& content) {
    content.Publish(source, {source.path, std::string(Engine::BytesAsset::Kind), std::move(data)});
}

/// Where an installed font lies; empty when there is none. The game cannot bend a variable font, whose styles are
/// numbered from 65536 on and have no file of their own.
std::string FontFile(const std::string& name) {
    const std::string command = fmt::format(R"(fc-list -f '%{{index}} %{{file}}\n' '{}')", name);
    const std::unique_ptr<FILE, int (*)(FILE*)> list(popen(command.c_str(), "r"), pclose);
    std::string first;
    int index = 0;
    char file[4096];
    while (list && std::fscanf(list.get(), "%d %4095[^\n]", &index, file) == 2) {
        if (index < 65536 && (first.empty() || file < first)) first = file;
    }
    return first;
}

}  // namespace

void BuildTexts(Sources sources, Content& content) {
    for (const Source& source : sources) PublishBytes(source, source.data, content);
}

void BuildJson(Sources sources, Content& content) {
    for (const Source& source : sources) {
        if (const auto parsed = Engine::Json::Parse(source.Text()); !parsed) {
            content.Problem(source, parsed.line, parsed.error);
        }
        PublishBytes(source, source.data, content);
    }
}

void BuildSounds(Sources sources, Content& content) {
    for (const Source& source : sources) {
        try {
            Engine::SoundClip::Measure(source.Text());
        } catch (const Engine::FormatError& error) {
            content.Problem(source, 1, error.what());
        }
        content.Publish(source, {source.PathAs(".mp3"), std::string(Engine::SoundClip::Kind), source.data});
    }
}

void BuildFonts(Sources sources, Content& content) {
    for (const Source& source : sources) {
        const std::string name(source.Text().substr(0, source.Text().find_first_of("\r\n")));
        const std::optional<Blob> font = Blob::OfFile(FontFile(name));
        if (!font) content.Problem(source, 1, fmt::format("there is no font {}: install its package", name));
        PublishBytes(source, font.value_or(Blob()), content);
    }
}

void BuildRecords(Sources sources, Content& content) {
    for (const Source& source : sources) {
        content.PublishXml(source, Engine::DataAsset::Kind, [](const DataNode&, DataReport&) {});
    }
}

}  // namespace ContentBuild
