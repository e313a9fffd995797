#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/base/Delegate.h"

namespace Engine {

class Texture;
struct Pixels;

/// The pixels of one large picture or of many small ones. Sprites share it; the game never asks for it by name.
/// They stay packed until the first drawing, unless the page is loaded in the background.
class TexturePage : public Asset {
public:
    static constexpr std::string_view Kind = "page";

    static std::string Encode(const Pixels& pixels);

    const std::shared_ptr<Texture>& GetTexture() const { return texture_; }

private:
    void Decode(const Blob& data) override;
    void Prepare() override;
    bool IsPartlyInUse() const override { return texture_.use_count() > 1; }
    void Empty() override { texture_ = nullptr; }

    std::shared_ptr<Texture> texture_;
};

/// The pages that the pictures of several folders share, so that they are drawn in one batch. A sprite whose atlas is
/// not loaded asks the request handler for it.
class Atlas : public Asset {
public:
    static constexpr std::string_view Kind = "atlas";

    /// Gets the atlas's name and a delegate to answer with, inside the call: the atlas or none.
    using Answer = Delegate<std::shared_ptr<Atlas>>;
    using RequestHandler = Delegate<std::string, Answer>;
    /// Replaces the one handler; an empty one removes it.
    static void SetRequestHandler(RequestHandler handler);

    /// The loaded atlas of that name, else the handler's answer.
    static std::shared_ptr<Atlas> Request(const std::string& name);

    static std::string Encode(const std::vector<std::string>& pagePaths);

    std::shared_ptr<TexturePage> Page(std::string_view path) const;

private:
    void Decode(const Blob& data) override;
    void Link() override;
    void Empty() override { pages_.clear(); }

    std::vector<std::string> pagePaths_;
    std::vector<std::shared_ptr<TexturePage>> pages_;
};

}  // namespace Engine
