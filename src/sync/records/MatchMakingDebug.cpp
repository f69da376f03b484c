/*
 * Writes the matchmaker's debug data as marked-up text for reading on screen. GetRulesAsText walks
 * the tried results from last to first, and for each one appends its rule set, runner result and
 * runner to the same string. The AddInfo methods only append, so the order of calls is the order
 * of the text. Absent parts are skipped.
 */
#include "sync/records/MatchMakingDebug.h"

#include "core/collections/DictionaryUtils.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Regex.h"
#include "engine/base/text/Strings.h"

namespace orvanta {

// The pair "\r\n" goes first, so that a Windows line end becomes one space and not two.
static std::string InOneLine(std::string_view text) {
    return Strings::Replace(Strings::Replace(Strings::Replace(text, "\r\n", " "), "\n", " "), "\r", " ");
}

void matchmaking::MatchMakerRuleSqlStatement::AddInfo(std::string& text) const {
    // Kinds from List upward are written as JSON, the others as plain text; this rests on the
    // order of ValueKind. A parameter "cups" with the text "1200" gives "#Y[cups: 1200]## ", and
    // one with empty text is left out.
    for (const Params& parameter : params) {
        const std::string value = InOneLine(parameter.value.Kind() >= ValueKind::List ? Json::Write(parameter.value)
                                                                                      : parameter.value.ToText());
        if (!value.empty()) text += "#Y[" + parameter.name + ": " + value + "]## ";
    }
}

void matchmaking::MatchMakerRule::AddInfo(std::string& text, bool rules) const {
    text += (rules ? "#BRule:## " : "#BOrder:## ") + description;
    if (!conditions.empty()) text += " ";
    for (const MatchMakerRuleSqlStatement& condition : conditions) condition.AddInfo(text);
}

void matchmaking::GenericRunnerResult::AddInfo(std::string& text) const {
    // Line breaks become spaces before this runs, so the indentation of a query over several lines
    // shrinks to single spaces.
    static const Regex blanks(R"(\s{2,})");
    text += "\n#BRunnerResult## searches: " + std::to_string(searches);
    if (!debug || !debug->query || debug->query->parsed.empty()) return;
    const std::string query = blanks.Replace(InOneLine(debug->query->parsed), " ");
    text += "\n#BRunnerResult## parsed query: #Y<size=92%>" + query + "</size>##";
}

static void AddRuleSet(std::string& text, const matchmaking::MatchMakerRuleSetBase& ruleSet) {
    text += "#BRuleset:## " + ruleSet.name + "\n";
    // The line break is appended before the call, which puts each rule on its own line.
    for (const auto& rule : ruleSet.rules) rule.AddInfo(text += "\n", true);
    for (const auto& order : ruleSet.orders) order.AddInfo(text += "\n", false);
}

std::string MatchMakingDebug::GetRulesAsText() const {
    if (!matchmaking || !matchmaking->serviceResult || !matchmaking->serviceResult->debug) return "No debug data\n";
    const matchmaking::ServiceDebug& debug = *matchmaking->serviceResult->debug;
    std::string text = "#BInput:## " + Json::Write(debug.inputParams) + "\n";
    // The index is unsigned, so it is tested before it is lowered: with three results the loop
    // visits 2, 1, 0 and stops without wrapping round. Index 2 is the main result.
    for (size_t i = debug.allResults.size(); i-- > 0;) {
        const matchmaking::DebugAllResultsItem& item = debug.allResults[i];
        text += "\n\n=======\n";
        text += i + 1 == debug.allResults.size() ? "#RMain Result##\n" : "#RSkipped result (no opponent)##\n";
        text += "#BName:##  " + item.name + "\n#BStat name:##  " + item.statName + "\n";
        // An entry without a result still shows its two names.
        if (!item.result) continue;
        if (item.result->ruleSet) AddRuleSet(text, *item.result->ruleSet);
        if (item.result->runnerResult) item.result->runnerResult->AddInfo(text);
        if (!item.result->ruleSet || item.result->ruleSet->runner.IsNone()) continue;
        const std::string runner = InOneLine(DictionaryUtils::ToZoJson(item.result->ruleSet->runner));
        if (!runner.empty()) text += "\n#BRunner:## <size=92%>" + runner + "</size>\n";
    }
    return text;
}

} // namespace orvanta
