/*
 * Keeps the fonts of a run in a list searched by name and picks the one that draws a given
 * character. Access goes through `Ready`, which loads the shipped fonts first, so they head the
 * list; `Clear` alone bypasses it. Every stored font raises a version, which tells the glyph atlas
 * and other holders of plain font pointers to let go of them.
 */
#include "engine/text/Fonts.h"

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/assets/Bundle.h"
#include "engine/base/Console.h"
#include "engine/base/PerRun.h"
#include "engine/text/Font.h"

namespace Engine::Fonts {
namespace {

struct Registry {
    struct Entry {
        std::string name;
        std::shared_ptr<Font> font;
    };

    Entry* Find(std::string_view name) {
        const auto found = std::ranges::find(entries, name, &Entry::name);
        return found == entries.end() ? nullptr : &*found;
    }

    bool Add(const std::string& name, Blob bytes, int face) {
        auto font = Font::Open(std::move(bytes), face);
        if (!font) {
            Console::Error("Cannot read the font {}", name);
            return false;
        }
        Put(name, std::move(font));
        return true;
    }

    void Put(const std::string& name, std::shared_ptr<Font> font) {
        // Entries hold no null font, since `Add` stores only what opened and an alias shares a
        // stored one. `For` relies on that.
        Entry* entry = Find(name);
        if (!entry) entry = &entries.emplace_back(name);
        entry->font = std::move(font);
        ++version;
    }

    void AddShipped() {
        // Set before loading, so a bundle that does not open is not tried again at each call.
        hasShipped = true;
        const auto bundle = Bundle::Open(BundleNames::Fonts);
        if (!bundle) return;
        const auto add = [&](const char* name, const char* path, int face) {
            if (const auto file = bundle->Load<BytesAsset>(path)) Add(name, file->Data(), face);
        };
        add(Latin, BundleNames::LatinFont, 0);
        add(Chinese, BundleNames::ChineseFont, BundleNames::ChineseFontFace);
    }

    std::vector<Entry> entries;
    bool hasShipped = false;
    int version = 0;
};

Registry& Ready() {
    Registry& registry = PerRun<Registry>();
    if (!registry.hasShipped) registry.AddShipped();
    return registry;
}

}  // namespace

bool Register(const std::string& name, Blob bytes, int face) {
    return Ready().Add(name, std::move(bytes), face);
}

void RegisterAlias(const std::string& name, std::string_view font) {
    // The font is passed as a shared copy, so it survives when `Put` grows the list and moves the
    // entry.
    if (const Registry::Entry* entry = Ready().Find(font)) Ready().Put(name, entry->font);
}

void Clear() {
    Registry& registry = PerRun<Registry>();
    // The shipped fonts load again at the next `Ready`. The version carries on, because starting
    // from 0 could repeat a number that a holder has already seen: 2 becomes 3, then 5 once both
    // fonts are back.
    registry = {.version = registry.version + 1};
}

Font* For(char32_t character, std::string_view name) {
    Registry& registry = Ready();
    if (registry.entries.empty()) return nullptr;
    const Registry::Entry* named = registry.Find(name);
    Font* own = (named ? *named : registry.entries.front()).font.get();
    if (own->GlyphOf(character) != Font::Missing) return own;
    for (const auto& entry : registry.entries) {
        if (entry.font->GlyphOf(character) != Font::Missing) return entry.font.get();
    }
    // No font has the character, so the text's own font is returned with its missing glyph.
    return own;
}

int Version() {
    return Ready().version;
}

}  // namespace Engine::Fonts
