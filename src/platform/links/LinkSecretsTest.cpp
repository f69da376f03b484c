/*
 * Checks that secrets in links are masked for the log while the text around them stays readable.
 */
#include "platform/links/LinkSecrets.h"

#include <gtest/gtest.h>

namespace orvanta {

TEST(LinkSecrets, WhatALinkMayDoIsNotLogged) {
    // "12" stays because a record is masked only from 16 characters on, and "metadata" because the
    // parameter name must start a word and be followed by its value.
    const std::pair<const char*, const char*> cases[] = {
        {"New url: https://go.example/s/eyJrZXkiOiJzZWNyZXQifQ==", "New url: https://go.example/s/***"},
        {"https://go.example/s/12", "https://go.example/s/12"},
        {"a=1&data=abc&b=2", "a=1&data=***&b=2"},
        {R"({"squad_id":"7","af_squad_invite":"Ann:1234"})", R"({"squad_id":"7","af_squad_invite":"***"})"},
        {R"({"uid":"0f3a","game":"ov"})", R"({"uid":"***","game":"ov"})"},
        {"metadata of the link", "metadata of the link"},
    };
    for (const auto& [text, masked] : cases) EXPECT_EQ(LinkSecrets::Masked(text), masked);
}

} // namespace orvanta
