// The tests' own precompiled header.
#pragma once
#include "engine.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
