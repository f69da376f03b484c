/*
 * Mirrors the matchmaker's debug answer as nested structs that GetRulesAsText reads. The path runs
 * from MatchMakingDebug through the service response and service result to ServiceDebug, whose
 * list holds one entry for each result. Most links are optional, so a reader must test each before
 * going deeper. The structs stand innermost first because std::optional needs the complete type.
 */
#pragma once

#include "engine/base/Value.h"

namespace orvanta {

namespace matchmaking { // the matchmaker's own objects

// The value can be of different kinds, and its kind decides how AddInfo prints it.
struct Params {
    std::string name;
    Value value;
    BOOST_DESCRIBE_CLASS(Params, (), (name, value), (), ())
};

// AddInfo prints the parameters only; the statement itself stays out of the text.
struct MatchMakerRuleSqlStatement {
    std::string sql;
    std::vector<Params> params;
    void AddInfo(std::string& text) const;
    BOOST_DESCRIBE_CLASS(MatchMakerRuleSqlStatement, (), (sql, params), (), ())
};

struct MatchMakerRule {
    std::string name, description;
    std::vector<MatchMakerRuleSqlStatement> conditions;
    void AddInfo(std::string& text, bool rules) const;
    BOOST_DESCRIBE_CLASS(MatchMakerRule, (), (name, description, conditions), (), ())
};

// Rules and orders share one type; the bool given to MatchMakerRule::AddInfo tells which heading
// to print.
struct MatchMakerRuleSetBase {
    std::string name;
    std::vector<MatchMakerRule> rules, orders;
    Value runner;
    BOOST_DESCRIBE_CLASS(MatchMakerRuleSetBase, (), (name, rules, orders, runner), (), ())
};

struct DB {
    std::string sql;
    std::vector<Value> params;
    BOOST_DESCRIBE_CLASS(DB, (), (sql, params), (), ())
};

// The text report uses parsed and leaves db aside.
struct Query {
    std::optional<DB> db;
    std::string parsed;
    BOOST_DESCRIBE_CLASS(Query, (), (db, parsed), (), ())
};

struct RunnerDebug {
    std::optional<Query> query;
    BOOST_DESCRIBE_CLASS(RunnerDebug, (), (query), (), ())
};

struct GenericRunnerResult {
    int32_t searches = 0;
    std::optional<RunnerDebug> debug;
    void AddInfo(std::string& text) const;
    BOOST_DESCRIBE_CLASS(GenericRunnerResult, (), (searches, debug), (), ())
};

struct MatchMakerBaseResult {
    std::optional<GenericRunnerResult> runnerResult;
    std::optional<MatchMakerRuleSetBase> ruleSet;
    BOOST_DESCRIBE_CLASS(MatchMakerBaseResult, (), (runnerResult, ruleSet), (), ())
};

// Without a result, the report has just the two names to show.
struct DebugAllResultsItem {
    std::string name, statName;
    std::optional<MatchMakerBaseResult> result;
    BOOST_DESCRIBE_CLASS(DebugAllResultsItem, (), (name, statName, result), (), ())
};

struct ServiceDebug {
    std::vector<DebugAllResultsItem> allResults; // in the order tried: the last one found the opponent
    Ref<Dictionary> inputParams;
    BOOST_DESCRIBE_CLASS(ServiceDebug, (), (allResults, inputParams), (), ())
};

// GetRulesAsText needs debug; when it is absent the report is "No debug data", even if result is
// set.
struct MatchMakingServiceResult {
    std::optional<MatchMakerBaseResult> result;
    std::optional<ServiceDebug> debug;
    BOOST_DESCRIBE_CLASS(MatchMakingServiceResult, (), (result, debug), (), ())
};

struct ServiceResponseDebug {
    std::optional<MatchMakingServiceResult> serviceResult;
    BOOST_DESCRIBE_CLASS(ServiceResponseDebug, (), (serviceResult), (), ())
};

} // namespace matchmaking

// How the matchmaker has chosen an opponent, as test servers tell it.
class MatchMakingDebug : public RefCounted {
public:
    std::optional<matchmaking::ServiceResponseDebug> matchmaking;

    std::string GetRulesAsText() const; // in the markup of our rich texts

    // Code that goes by Boost.Describe sees just the members listed here, so a new field must be
    // added to the list as well.
    BOOST_DESCRIBE_CLASS(MatchMakingDebug, (), (matchmaking), (), ())
};

} // namespace orvanta
