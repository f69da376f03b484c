// One thing of the game as content/models/Kinds describes it, with all that it inherits. The README there is the
// manual.
#pragma once

#include "engine/base/Value.h"

namespace orvanta {

struct KindStatement {
    // Place names the file and the line.
    std::string Text, Place;
    bool IsInherited = false;

    // Gives the first word.
    std::string_view Word() const;
    // Gives the words between the first one and the record.
    std::vector<std::string> Arguments() const;
    // Gives all that stands before the record.
    std::string_view Head() const;
    // The record is empty when there is none.
    Ref<Dictionary> Record() const;
    bool IsShape() const;
    [[noreturn]] void Fail(std::string_view why) const;
};

struct KindTemplateName {
    // They read like "MapObjects/10103.1" and "10103".
    std::string Path, Code;
    // It is empty for a thing without levels.
    std::string ClassId;
    int32_t Level = 1, Look = 1;
};

struct Kind {
    using Values = std::map<std::string, std::string, std::less<>>;

    // `files`: name and text. Mistakes are logged, and cost one kind each.
    static std::vector<Kind> ReadAll(std::span<const std::pair<std::string, std::string>> files);
    // Fills in each $name; unknown names stay.
    static std::string Filled(std::string_view text, const Values& values);

    const KindStatement* Last(std::string_view word) const;
    // Gives the first argument of that statement, or an empty text.
    std::string Setting(std::string_view word) const;
    // Gives the shapes of the kind.
    std::vector<KindStatement> Body() const;
    int32_t LookCount() const;
    std::vector<KindTemplateName> Templates() const;
    std::vector<std::string> IconNames() const;

    // File has neither folder nor extension.
    std::string Title, File;
    std::vector<std::string> Ids;
    std::vector<KindStatement> Statements;
    Values Variables;
};

} // namespace orvanta
