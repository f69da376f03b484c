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

// Boost.Describe lists at most 52 names; the longest records and enumerations here have more than a hundred. This is its
// one loop macro again, good for 400: sixteen names a turn, and a rescan for each further turn.
#undef BOOST_DESCRIBE_PP_FOR_EACH
#define BOOST_DESCRIBE_PP_FOR_EACH(F, a, ...) __VA_OPT__(ORVANTA_TURNS(ORVANTA_NAME_1(F, a, __VA_ARGS__)))
#define ORVANTA_TURNS(...) ORVANTA_TURNS_9(ORVANTA_TURNS_9(ORVANTA_TURNS_9(__VA_ARGS__)))
#define ORVANTA_TURNS_9(...) ORVANTA_TURNS_3(ORVANTA_TURNS_3(ORVANTA_TURNS_3(__VA_ARGS__)))
#define ORVANTA_TURNS_3(...) ORVANTA_TURN(ORVANTA_TURN(ORVANTA_TURN(__VA_ARGS__)))
#define ORVANTA_TURN(...) __VA_ARGS__
#define ORVANTA_NOTHING
#define ORVANTA_NEXT_TURN() ORVANTA_NAME_1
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
#define ORVANTA_NAME_16(F, a, x, ...) BOOST_DESCRIBE_PP_CALL(F, a, x) __VA_OPT__(ORVANTA_NEXT_TURN ORVANTA_NOTHING()(F, a, __VA_ARGS__))
