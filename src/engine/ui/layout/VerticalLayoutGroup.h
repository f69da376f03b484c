#pragma once
#include "engine/ui/layout/LineLayoutGroup.h"
