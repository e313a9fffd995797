#pragma once

#include <initializer_list>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/assets/DataNode.h"
#include "engine/base/Math.h"

namespace Engine {

/// What reading one authored file brought to light: its faults, and the assets that it names. The content build prints
/// the first and checks the second; the game runs the same reader and calls `ThrowIfFaulty`.
struct DataReport {
    struct Problem {
        int line = 0;
        std::string text;
    };
    struct Link {
        std::string path;
        std::string kind;
        int line = 0;
    };

    std::string file;  ///< "Assets/…"
    std::vector<Problem> problems;
    std::vector<Link> links;

    /// A `FormatError` with the first problem.
    void ThrowIfFaulty() const;
};

/// Reads the attributes of one node by type. An absent attribute gives the fallback; a malformed one does too and is
/// reported. When the reader goes, it reports every attribute that nobody asked for, so a typing error never passes.
class NodeReader {
public:
    template <class T>
    using Choices = std::initializer_list<std::pair<std::string_view, T>>;

    NodeReader(const DataNode& node, DataReport& report);
    NodeReader(const NodeReader&) = delete;
    NodeReader& operator=(const NodeReader&) = delete;
    ~NodeReader();

    const DataNode& Node() const { return node_; }
    const std::string& Tag() const { return node_.tag; }
    DataReport& Report() const { return report_; }

    bool Has(std::string_view name) const { return node_.Find(name) != nullptr; }
    /// Reports the attribute's absence.
    bool Require(std::string_view name);
    /// The value as written, `nullptr` when absent; the attribute then counts as known.
    const std::string* Take(std::string_view name);
    /// All attributes count as known.
    void TakeRest();

    std::string Text(std::string_view name, std::string_view fallback = {});
    std::string RequiredText(std::string_view name);
    /// Separated by white space, as in all lists.
    std::vector<std::string> Words(std::string_view name);
    int Integer(std::string_view name, int fallback = 0);
    float Number(std::string_view name, float fallback = 0);
    std::vector<float> Numbers(std::string_view name);
    /// "x y"; a single number stands for both.
    Vec2 Vector2(std::string_view name, Vec2 fallback = {});
    /// "x y z"; "x y" keeps the fallback's z, a single number stands for all three.
    Vec3 Vector3(std::string_view name, Vec3 fallback = {});
    /// "#RGB", "#RRGGBB" or "#RRGGBBAA".
    Color Colour(std::string_view name, Color fallback = {});
    /// "true" or "false"; also "yes" or "no".
    bool Flag(std::string_view name, bool fallback = false);

    /// `Choice("align", {{"left", Align::Left}, {"right", Align::Right}}, Align::Left)`
    template <class T>
    T Choice(std::string_view name, Choices<T> choices, T fallback) {
        std::vector<std::string_view> words;
        for (const auto& choice : choices) words.push_back(choice.first);
        const auto index = ChoiceIndex(name, words);
        return index ? choices.begin()[*index].second : fallback;
    }
    std::optional<std::size_t> ChoiceIndex(std::string_view name, std::span<const std::string_view> words);

    /// The full path of an asset of that `Kind`, which is noted as a link; empty when absent. A path that does not
    /// begin with "Assets/" starts at the file's own folder.
    std::string AssetPath(std::string_view name, std::string_view kind);
    /// The same for a path that is not a whole attribute.
    std::string LinkTo(std::string_view path, std::string_view kind);

    /// Reports a fault at this node's line.
    void Problem(std::string_view text);
    /// Reports that no such element may stand here.
    void UnknownTag();

private:
    template <class T, class Parse>
    T Read(std::string_view name, T fallback, std::string_view expected, Parse parse);
    void Malformed(std::string_view name, std::string_view expected);

    const DataNode& node_;
    DataReport& report_;
    std::vector<bool> taken_;
};

/// The full path that `path` stands for in `file`: a relative one starts in its folder and may climb out of it.
std::string ResolvePath(std::string_view file, std::string_view path);

/// The parsers behind `NodeReader`, for values that are part of a longer text. None when malformed.
std::vector<std::string> SplitWords(std::string_view text);
std::optional<float> ParseNumber(std::string_view text);
std::optional<std::vector<float>> ParseNumbers(std::string_view text);
std::optional<Color> ParseColour(std::string_view text);

}  // namespace Engine
