-- Boxes and packs of cards. What they give follows from how many the player has opened, not from the time: the screen
-- asks before the command runs, and both must agree.

local cardFragment = 28 -- among the types of rewards

local function dice()
    local seed = world.get("boxes", "stats", "opened") * 1000 + 7919
    return function(least, most)
        seed = seed + 1
        return least + rnd(seed, 0, 1000000) % (most - least + 1)
    end
end

local function owned(id) return world.get("boxes", "inventory", id) end

local function thing(entry, count)
    return { type = entry.type, code = tostring(entry.item or 0), count = count, minCount = entry.least,
             maxCount = entry.most }
end

local function lootOf(box)
    local roll, left, loot = dice(), copy(box.holds), {}
    for draw = 1, math.min(box.draws, #left) do
        local entry = table.remove(left, roll(1, #left))
        loot[draw] = thing(entry, roll(entry.least, entry.most))
    end
    return loot
end

local function shown(id)
    local box = record("Boxes", id)
    return box and { nameKey = box.name, iconName = box.icon, modelName = box.model, sealName = box.model, id = box.code,
                     code = id, type = 26, count = owned(id) }
end

function zo.fillBoxWithPossibleItems(_, id) return { items = { shown(id) } } end

function zo.getCurrentUserBoxes()
    local boxes = {}
    for _, id in ipairs(sortedKeys(global_config.Boxes)) do
        if owned(id) > 0 then boxes[#boxes + 1] = shown(id) end
    end
    return { items = boxes }
end

function zo.getUIContainerDeckWidgetModel()
    local cells = {}
    for place, box in ipairs(zo.getCurrentUserBoxes().items) do
        cells[place] = { IconName = box.iconName, BoxId = box.code, Count = box.count, ContainersToOpen = box.count,
            Name = { Key = box.nameKey }, BottomText = { Value = "x" .. box.count },
            OpenOneButton = { IsVisible = true, Text = { Key = "finc_containers_widget_open_one" } },
            OpenAllButton = { IsVisible = true, Text = { Key = "finc_containers_widget_open_all_text" } } }
    end
    return { items = cells }
end

function zo.getUniversalBoxPreviewData(_, id)
    local box, things = record("Boxes", id), {}
    if not box then return end
    for place, entry in ipairs(box.holds) do -- The card of a fragment shows no other amount than this.
        things[place] = thing(entry, entry.type == cardFragment and entry.least or 0)
    end
    return { UniversalBox = shown(id), PossibleRewards = things, BoxName = { Key = box.name },
             BoxDescription = { Format = "box_holds", Values = { tostring(box.draws) } },
             OpenButtonText = { Key = "cf_claim_pack" }, LootButtonText = { Key = "cf_claim" } }
end

function zo.getOpenBoxItems(_, question)
    local box = record("Boxes", question.box_id)
    return box and { items = lootOf(box) }
end

function rules.buyBox(_, command)
    local box = record("Boxes", command.box_id)
    if not box then return { code = "bad action" } end
    return firstOf(pay("spice", box.Cost), giveReward("box", command.box_id))
end

function rules.openBox(_, command)
    local box = record("Boxes", command.box_id)
    if not box or owned(command.box_id) < 1 then return { code = "box_none_left" } end
    for _, won in ipairs(lootOf(box)) do giveReward(won.type, won.code, won.count) end
    world.add("boxes", "inventory", command.box_id, -1)
    world.add("boxes", "stats", "opened", 1)
end

function rules.openPack(_, command)
    local pack = record("containers", command.container)
    if not pack or world.get("containers", pack.code, "count") < 1 then return { code = "box_none_left" } end
    if command.rest_points == true then return { code = "bad action" } end -- No pack of this game is worth any.
    local roll = dice()
    for _ = 1, pack.fragments_count do
        local class = math.tointeger(pack.available_classes[roll(1, #pack.available_classes)])
        if world.get("cards", class, "code") == 0 then world.set("cards", class, "code", class * 100 + 1) end
        world.add("cards", class, roll(1, 5), 1)
    end
    world.add("containers", pack.code, "count", -1)
    world.add("boxes", "stats", "opened", 1)
end
