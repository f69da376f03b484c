#pragma once
#include "engine/ui/LineLayoutGroup.h"
