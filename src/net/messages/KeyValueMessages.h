/*
 * Reads, writes and lists versioned key-value entries. TavikKeyValuePair is the stored entry:
 * responses return it alone or in a list, and the request for updated keys sends a list of it
 * back. The requests travel by position, while the entry also has names for its web form.
 */
#pragma once

#include "net/messages/Message.h"

namespace orvanta::Halvex {

struct TavikKeyValuePair { // one stored entry
    std::optional<std::string> Key;
    std::optional<std::string> Value;
    std::optional<int32_t> Version;
    std::optional<bool> PublicKey;
    static constexpr DataName DataNames[] = { // over the web
        {"Key", "key"},
        {"Value", "value"},
        {"Version", "version"},
        {"PublicKey", "publicKey"}};
};
BOOST_DESCRIBE_STRUCT(TavikKeyValuePair, (), (Key, Value, Version, PublicKey))

struct TavikKeyValuePairResponse {
    std::optional<TavikKeyValuePair> KeyValuePair;
};
BOOST_DESCRIBE_STRUCT(TavikKeyValuePairResponse, (), (KeyValuePair))

struct TavikKeyValuePairListResponse {
    std::optional<std::vector<TavikKeyValuePair>> KeyValuePairs;
};
BOOST_DESCRIBE_STRUCT(TavikKeyValuePairListResponse, (), (KeyValuePairs))

struct PrefsGetKeyRequest {
    std::optional<std::string> Key;
    std::optional<int32_t> Version;
    std::optional<bool> PublicKey;
};
BOOST_DESCRIBE_STRUCT(PrefsGetKeyRequest, (), (Key, Version, PublicKey))

struct PrefsGetUpdatedKeyRequest {
    std::optional<std::string> Key;
    // Same layout as PrefsGetKeyRequest, so equal values give equal bytes and the call has to say
    // which one is meant.
    std::optional<int32_t> Version;
    std::optional<bool> PublicKey;
};
BOOST_DESCRIBE_STRUCT(PrefsGetUpdatedKeyRequest, (), (Key, Version, PublicKey))

struct PrefsCreateOrUpdateKeyRequest {
    std::optional<std::string> Key;
    std::optional<std::string> Value;
    // Not optional, so a number is sent even when nobody sets it; a new key is written with -1,
    // which takes the single byte ff.
    int32_t Version = 0;
};
BOOST_DESCRIBE_STRUCT(PrefsCreateOrUpdateKeyRequest, (), (Key, Value, Version))

struct PrefsListKeysRequest {
    std::optional<std::string> Filter;
    std::optional<bool> WithData;
    std::optional<bool> PublicKey;
};
BOOST_DESCRIBE_STRUCT(PrefsListKeysRequest, (), (Filter, WithData, PublicKey))

struct PrefsListUpdatedKeysRequest {
    // Whole entries, though a value may be absent: key "abc" at version 2 alone is 94 a3616263 c0
    // 02 c0.
    std::optional<std::vector<TavikKeyValuePair>> Keys;
};
BOOST_DESCRIBE_STRUCT(PrefsListUpdatedKeysRequest, (), (Keys))

} // namespace orvanta::Halvex
