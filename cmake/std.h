// What nearly every source includes: standard and third-party headers only, compiled once for all checkouts.
#pragma once

#include <algorithm>
#include <array>
#include <atomic>
#include <bit>
#include <charconv>
#include <chrono>
#include <cmath>
#include <compare>
#include <concepts>
#include <condition_variable>
#include <coroutine>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <deque>
#include <exception>
#include <filesystem>
#include <fstream>
#include <functional>
#include <initializer_list>
#include <iterator>
#include <limits>
#include <list>
#include <map>
#include <memory>
#include <mutex>
#include <new>
#include <numeric>
#include <optional>
#include <queue>
#include <random>
#include <set>
#include <span>
#include <sstream>
#include <stdexcept>
#include <string>
#include <string_view>
#include <thread>
#include <tuple>
#include <type_traits>
#include <typeindex>
#include <typeinfo>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <variant>
#include <vector>

#include <boost/describe.hpp>
#include <boost/mp11.hpp>
#include <boost/smart_ptr/intrusive_ptr.hpp>

// Boost.Describe lists at most 52 names; the longest records and enumerations here have more than a hundred. This is
// its one loop macro again, good for 400: sixteen names a turn, and a rescan for each further turn.
#undef BOOST_DESCRIBE_PP_FOR_EACH
// An empty list gives nothing, because __VA_OPT__ drops its content. Otherwise ORVANTA_NAME_1 is
// expanded as an argument first, which handles up to sixteen names, and the scans of ORVANTA_TURNS
// do the rest. Of 20 names, 16 are done in the argument and 4 in the next scan.
#define BOOST_DESCRIBE_PP_FOR_EACH(F, a, ...) __VA_OPT__(ORVANTA_TURNS(ORVANTA_NAME_1(F, a, __VA_ARGS__)))
// Three levels of three nested calls make 27 of ORVANTA_TURN, each good for at least one more
// scan. With the first sixteen names that is room for at least 28 x 16 = 448. A list too long
// would leave an ORVANTA_NEXT_TURN in the code, which doesn't compile.
#define ORVANTA_TURNS(...) ORVANTA_TURNS_9(ORVANTA_TURNS_9(ORVANTA_TURNS_9(__VA_ARGS__)))
#define ORVANTA_TURNS_9(...) ORVANTA_TURNS_3(ORVANTA_TURNS_3(ORVANTA_TURNS_3(__VA_ARGS__)))
#define ORVANTA_TURNS_3(...) ORVANTA_TURN(ORVANTA_TURN(ORVANTA_TURN(__VA_ARGS__)))
// Leaves its text as it is; the effect is that the preprocessor scans the result once more.
#define ORVANTA_TURN(...) __VA_ARGS__
#define ORVANTA_NOTHING
// The chain can't end in ORVANTA_NAME_1 itself: a macro met during its own expansion is barred
// from expanding for good. This call yields the name only in a later scan, when that expansion is
// over.
#define ORVANTA_NEXT_TURN() ORVANTA_NAME_1
// Handles x and hands the other names to the next step; when none are left, __VA_OPT__ drops the
// call and the chain ends. Each step needs its own name because a macro does not expand inside
// itself.
#define ORVANTA_NAME_1(F, a, x, ...) BOOST_DESCRIBE_PP_CALL(F, a, x) __VA_OPT__(ORVANTA_NAME_2(F, a, __VA_ARGS__))
#define ORVANTA_NAME_2(F, a, x, ...) BOOST_DESCRIBE_PP_CALL(F, a, x) __VA_OPT__(ORVANTA_NAME_3(F, a, __VA_ARGS__))
#define ORVANTA_NAME_3(F, a, x, ...) BOOST_DESCRIBE_PP_CALL(F, a, x) __VA_OPT__(ORVANTA_NAME_4(F, a, __VA_ARGS__))
#define ORVANTA_NAME_4(F, a, x, ...) BOOST_DESCRIBE_PP_CALL(F, a, x) __VA_OPT__(ORVANTA_NAME_5(F, a, __VA_ARGS__))
#define ORVANTA_NAME_5(F, a, x, ...) BOOST_DESCRIBE_PP_CALL(F, a, x) __VA_OPT__(ORVANTA_NAME_6(F, a, __VA_ARGS__))
#define ORVANTA_NAME_6(F, a, x, ...) BOOST_DESCRIBE_PP_CALL(F, a, x) __VA_OPT__(ORVANTA_NAME_7(F, a, __VA_ARGS__))
#define ORVANTA_NAME_7(F, a, x, ...) BOOST_DESCRIBE_PP_CALL(F, a, x) __VA_OPT__(ORVANTA_NAME_8(F, a, __VA_ARGS__))
#define ORVANTA_NAME_8(F, a, x, ...) BOOST_DESCRIBE_PP_CALL(F, a, x) __VA_OPT__(ORVANTA_NAME_9(F, a, __VA_ARGS__))
#define ORVANTA_NAME_9(F, a, x, ...) BOOST_DESCRIBE_PP_CALL(F, a, x) __VA_OPT__(ORVANTA_NAME_10(F, a, __VA_ARGS__))
#define ORVANTA_NAME_10(F, a, x, ...) BOOST_DESCRIBE_PP_CALL(F, a, x) __VA_OPT__(ORVANTA_NAME_11(F, a, __VA_ARGS__))
#define ORVANTA_NAME_11(F, a, x, ...) BOOST_DESCRIBE_PP_CALL(F, a, x) __VA_OPT__(ORVANTA_NAME_12(F, a, __VA_ARGS__))
#define ORVANTA_NAME_12(F, a, x, ...) BOOST_DESCRIBE_PP_CALL(F, a, x) __VA_OPT__(ORVANTA_NAME_13(F, a, __VA_ARGS__))
#define ORVANTA_NAME_13(F, a, x, ...) BOOST_DESCRIBE_PP_CALL(F, a, x) __VA_OPT__(ORVANTA_NAME_14(F, a, __VA_ARGS__))
#define ORVANTA_NAME_14(F, a, x, ...) BOOST_DESCRIBE_PP_CALL(F, a, x) __VA_OPT__(ORVANTA_NAME_15(F, a, __VA_ARGS__))
#define ORVANTA_NAME_15(F, a, x, ...) BOOST_DESCRIBE_PP_CALL(F, a, x) __VA_OPT__(ORVANTA_NAME_16(F, a, __VA_ARGS__))
// ORVANTA_NOTHING separates ORVANTA_NEXT_TURN from its parentheses during this scan, so it is not
// called yet. Then it vanishes, and the next scan finds a complete call that starts again at
// ORVANTA_NAME_1.
#define ORVANTA_NAME_16(F, a, x, ...)                                                                                  \
    BOOST_DESCRIBE_PP_CALL(F, a, x) __VA_OPT__(ORVANTA_NEXT_TURN ORVANTA_NOTHING()(F, a, __VA_ARGS__))

// Used here, so that they are instantiated once and not in every source.
inline void CommonInstances() {
    std::vector<std::string> texts{"", ""};
    texts.push_back({});
    texts.emplace_back("");
    texts.reserve(texts.size());
    std::vector<std::string> copy = texts;
    copy = texts;
    copy = std::move(texts);
    copy.clear();
    // The list has just been cleared, so this body is compiled but never runs; back() must not be
    // called on an empty vector.
    for (const std::string& text : copy) copy.back() = text + "" + text;
    std::vector<int32_t> numbers{1};
    numbers.push_back(2);
    numbers.assign(3, 4);
    numbers = std::vector<int32_t>(numbers);
    std::vector<uint8_t> bytes(3);
    bytes.push_back(1);
    bytes.insert(bytes.end(), bytes.begin(), bytes.end());
    bytes = std::vector<uint8_t>(bytes);
    std::function<void()> action = [] {};
    action = std::function<void()>(action);
    action();
    std::optional<std::string> maybe = copy.empty() ? std::nullopt : std::optional(copy.front());
    maybe = std::optional<std::string>(maybe);
    std::optional<int32_t> number = 3;
    number.reset();
    std::shared_ptr<void> shared;
    shared = std::shared_ptr<void>(shared);
    std::unique_ptr<std::string> single = std::make_unique<std::string>("");
    single.reset();
    std::string_view view = "view";
    // The sum is compared with 0 before the choice: find gives 0 and compare a value other than 0,
    // so nothing is cut off.
    view.remove_prefix(view.find('v') + view.compare("x") == 0 ? 1 : 0);
    std::string line(view);
    line.append(view).append(1, ' ');
    line += std::to_string(numbers.size());
    std::unordered_map<std::string, std::string> map;
    map[line] = line;
    map.erase(line);
}
