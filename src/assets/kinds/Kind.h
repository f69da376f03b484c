// One thing of the game as content/models/Kinds describes it, with all that it inherits. The README there is the
// manual.
#pragma once

#include "engine/base/Value.h"

namespace orvanta {

struct KindStatement {
    std::string Text, Place; // Place: file and line
    bool IsInherited = false;

    std::string_view Word() const;              // the first
    std::vector<std::string> Arguments() const; // the words between it and the record
    std::string_view Head() const;              // all before the record
    Ref<Dictionary> Record() const;             // empty when there is none
    bool IsShape() const;
    [[noreturn]] void Fail(std::string_view why) const;
};

struct KindTemplateName {
    std::string Path, Code; // "MapObjects/10103.1" and "10103"
    std::string ClassId;    // empty for a thing without levels
    int32_t Level = 1, Look = 1;
};

struct Kind {
    using Values = std::map<std::string, std::string, std::less<>>;

    // `files`: name and text. Mistakes are logged, and cost one kind each.
    static std::vector<Kind> ReadAll(std::span<const std::pair<std::string, std::string>> files);
    static std::string Filled(std::string_view text, const Values& values); // $name; unknown names stay

    const KindStatement* Last(std::string_view word) const;
    std::string Setting(std::string_view word) const; // the first argument of that; "" without one
    std::vector<KindStatement> Body() const;          // its shapes
    int32_t LookCount() const;
    std::vector<KindTemplateName> Templates() const;
    std::vector<std::string> IconNames() const;

    std::string Title, File; // File: without folder and extension
    std::vector<std::string> Ids;
    std::vector<KindStatement> Statements;
    Values Variables;
};

} // namespace orvanta
