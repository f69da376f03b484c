// The tests' own precompiled header.
#pragma once
#include "std.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
