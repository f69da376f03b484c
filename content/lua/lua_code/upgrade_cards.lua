-- What info and upgrade cards ask, and what can be done on them besides the usual upgrade.

local ready, working = 2, 3

function zo.getBuildingUpgradeData(_, question)
    local item = record("items", question.code)
    item = question.nextLevel and record("items", item.UpgradeTo or 0) or item
    return { Experience = item.exp or 0 }
end

function zo.getUnitUpgradeData(_, code) return { Experience = (unitOf(code) or {}).exp or 0 } end
function zo.getHeroUpgradeData(_, code) return { Experience = record("heroes", code).exp or 0 } end

function zo.getUnitUpgradeButton(_, question)
    local unit = unitOfClass(question.unit_class_id)
    if not unit or not unit.UpgradeCost then return { IsVisible = false } end
    local isShort = world.get("user", "resources", unit.UpgradeResource) < unit.UpgradeCost
    local price = (isShort and "#R%s##" or "%s"):format(grouped(unit.UpgradeCost))
    return { IsVisible = true, Style = "Green",
             Text = { Value = price .. " <sprite name=" .. unit.UpgradeResource .. ">" } }
end

-- Only walls have a second price, and they take no time.
function rules.upgradeForSecondPrice(_, command)
    local better = record("items", itemAt(command.object_id).UpgradeTo or 0)
    if not better then return { code = "max level reached" } end
    local refusal = firstOf(needsCenter(better), pay(better.BuildResource2, better.BuildCost2))
    world.set("map", command.object_id, "code", better.code)
    finishBuilding(command.object_id, command.at)
    return refusal
end

function rules.dismissUnits(_, command)
    local factory, named, count = command.object_id, record("units", command.unit_code), command.units_to_remove
    local section = itemAt(factory).zerg_base and "zerg_base_factory_units" or "factory_units"
    local unit = named and unitOfClass(named.class_id) -- All of a kind have the level that it has reached.
    if not unit or count < 0 or count > world.get(section, factory, unit.class_id) then return { code = "bad action" } end
    world.add(section, factory, unit.class_id, -count)
    world.add(section, factory, "total", -count * unit.HousingSpace)
    if section ~= "factory_units" then return end
    world.add("army", unit.code, "count", -count)
    world.add("user", "units", "count", -count * unit.HousingSpace)
end

-- The command center's cannon

local function nextCannon(center)
    local cannon = record("items", world.get("map", center, "cc_cannon"))
    return cannon and record("items", cannon.UpgradeTo or 0)
end

function rules.upgradeCannon(_, command)
    local better = nextCannon(command.object_id)
    if not better then return { code = "max level reached" } end
    world.update("map", command.object_id, { state = working, at = command.at + better.BuildTime })
    return firstOf(pay(better.BuildResource, better.BuildCost), takeBuilders(1))
end

-- A better cannon counts as much as the last level of the center did.
function rules.finishCannon(_, command)
    world.add("user", "stats", "exp", itemAt(command.object_id).exp)
    world.update("map", command.object_id, { cc_cannon = nextCannon(command.object_id).code, state = ready })
    freeBuilders(1)
end

-- The barrier

local perkIcons = { "ui_icon_moros_sfera", "ui_icon_damage_area", "ui_icon_death_damage" }

local function perksOf(barrier, chosen)
    local perks = {}
    for place, class in ipairs(barrier.perk_classes) do
        local code, isOpen = math.tointeger(class) + 1, place <= barrier.level
        perks[place] = { Code = code, Level = 1, Icon = perkIcons[place], IsSelected = code == chosen,
                         CanSelect = isOpen,
                         LockedText = not isOpen and { Key = "cards_barrier_level_" .. place } or nil }
    end
    return perks
end

function zo.getBarrierPerks(_, id) return { Perks = perksOf(itemAt(id), world.get("map", id, "perk_code")) } end

function zo.getUpgradeBarrierPerks(_, id)
    local better = record("items", itemAt(id).UpgradeTo or 0)
    local perk = better and perksOf(better)[better.level]
    if perk then perk.IsNew, perk.CanSelect = true, false end
    return { Perks = { perk or nil } }
end

function rules.chooseBarrierPerk(_, command)
    for _, perk in ipairs(perksOf(itemAt(command.object_id))) do
        if perk.Code == command.perk_code and perk.CanSelect then
            return world.set("map", command.object_id, "perk_code", perk.Code)
        end
    end
    return { code = "bad action" }
end

-- Each level of the command center lists the buildings that it is the first to allow.
function zo.getColonizationProgressInfoData()
    local levels, entries, before, center = {}, {}, {}, record("items", 40101)
    local pictures = record("ColonistWay", 1).pictures
    while center do
        local classes = {}
        for class, count in pairs(center) do
            local first = math.type(class) == "integer" and record("items", class + 1)
            if first and first.ShopCategory and count > 0 and (before[class] or 0) == 0 then
                classes[#classes + 1] = class
            end
        end
        table.sort(classes)
        if center.first_cc_cannon_code then classes[#classes + 1] = 42000 end
        for _, class in ipairs(classes) do
            entries[#entries + 1] = { code = class + 1, ccLevel = center.level, icon = pictures .. class,
                                      title = { Key = "shop_item_" .. class }, description = { Key = tostring(class) } }
        end
        levels[center.level] = { iconId = tostring(center.code), title = { Value = tostring(center.level) } }
        before, center = center, record("items", center.UpgradeTo or 0)
    end
    return { item = { title = { Key = "fso_colonist_way" }, commandCenterTitleFormatKey = "cards_center_level",
                      ccItems = levels, items = entries } }
end
