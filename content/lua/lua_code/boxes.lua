-- Boxes and packs of cards. What they give follows from how many the player has opened, not from the time: the screen
-- asks before the command runs, and both must agree.

local rareThing, cardFragment = 22, 28 -- among the types of rewards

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
        local won = thing(entry, roll(entry.least, entry.most))
        won.type, won.code, won.count = exchangeSpareFragments(nameOfReward(won.type), won.code, won.count)
        loot[draw] = won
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

-- How likely one of the wanted things is among those that are drawn, in percent.
local function chanceOf(wanted, box)
    local none = 1
    for draw = 0, box.draws - 1 do none = none * math.max(#box.holds - wanted - draw, 0) / (#box.holds - draw) end
    return math.floor((1 - none) * 100)
end

local function several(number) return { Format = "box_kinds", Values = { tostring(number) } } end

local rarities = {
    Rare = { border = "ui_item_border_rare_bronze", back = "#6B4526", fade = "#D08A4E80" },
    Epic = { border = "ui_item_border_epic_gold", back = "#6E5418", fade = "#F5C45180" }
}

-- Things of one rarity show as one card, and so do fragments.
local function groupOf(entry)
    if entry.type == cardFragment then return "fragments" end
    local rarity = entry.type == rareThing and record("inventory", entry.item).rarity
    return rarities[rarity] and rarity
end

local function shownGroup(name, members, box)
    if name == "fragments" then
        return { type = 29, Fragment = { IconId = "ui_icon_all_cards", NameText = { Key = "box_fragments" },
            DescriptionText = { Key = "box_fragments_description" }, ItemsCountText = several(#members),
            DropChanceText = { Key = "fub_containers_drop_chance_prefix" },
            DropChanceCountText = { Value = chanceOf(#members, box) .. "%" } } }
    end
    local look = rarities[name]
    return { type = rareThing, Rarity = { IconId = record("inventory", members[1].item).icon,
        NameText = { Key = "fub_item_" .. name:lower() .. "_fragments_text" },
        DescriptionText = { Key = "box_rare_description" },
        ItemsCountText = several(#members), RarityBorderId = look.border, RarityBackColorHex = look.back,
        RarityBackColorFadeHex = look.fade } }
end

local function possibleThings(box)
    local things, groups = {}, {}
    for _, entry in ipairs(box.holds) do
        local name = groupOf(entry)
        if name then
            groups[name] = groups[name] or {}
            table.insert(groups[name], entry)
        else
            things[#things + 1] = thing(entry, 0)
        end
    end
    for _, name in ipairs(sortedKeys(groups)) do
        local members = groups[name]
        local isAlone = #members == 1 -- The card of a single fragment shows no other amount than this.
        things[#things + 1] = isAlone and thing(members[1], members[1].least) or shownGroup(name, members, box)
    end
    return things
end

function zo.getUniversalBoxPreviewData(_, id)
    local box = record("Boxes", id)
    return box and { UniversalBox = shown(id), PossibleRewards = possibleThings(box), BoxName = { Key = box.name },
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
    world.add("containers", pack.code, "count", -1)
    if command.rest_points == true then return world.add("user", "rest_points", "count", pack.rest_points) end
    local roll = dice()
    for _ = 1, pack.fragments_count do
        local class = math.tointeger(pack.available_classes[roll(1, #pack.available_classes)])
        giveReward("card_fragment", class * 100 + 10 + roll(1, 5))
    end
    world.add("boxes", "stats", "opened", 1)
end
