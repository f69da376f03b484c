-- Rewards: how each kind is given, and how it is shown. A reward is a type, a code and a count. The type is a name or a
-- number of the client's PassRewardType; the code says which box, card or item it is, or for "resource" which resource.

local types = {
    "minerals", "uranium", "gold_ore", "dark_matter", "resource_minerals_percent", "resource_uranium_percent",
    "resource_gold_ore_percent", "cards_chest", "card_full", "entity_fr", "entity_sh", "entity_cr", "shadow_fr",
    "shadow_sh", "shadow_cr", "spirit_fr", "spirit_sh", "spirit_cr", "impulse_fr", "impulse_sh", "impulse_cr", "rarity",
    "spice", "statue_booster", "zo_coins", "box", "unknown_card_full", "card_fragment", "pseudo", "rest_point",
    "resource", "resource_percent", "unlocker"
}
local resourceIcons = {
    minerals = "ui_icon_minerals_big", uranium = "ui_icon_uranium_big", gold_ore = "ui_icon_gold_ore_big",
    dark_matter = "ui_icon_dark_matter_big", spice = "ui_icon_ruby_big", zo_coins = "ui_icon_zo_coin",
    larva = "ui_larva", ornament = "ui_icon_christmas_ball_big"
}
local crystalColors = { entity = "green", shadow = "magent", spirit = "blue", impulse = "orange" }
local crystalSizes = { fr = "small", sh = "medium", cr = "big" }

local function crystalIcon(name)
    if name == "statue_booster" then return "ui_icon_boost_obelisk_small" end
    local color, size = name:match("^(%a+)_(%a%a)$")
    return crystalColors[color] and crystalSizes[size]
        and "ui_crystal_" .. crystalColors[color] .. "_" .. crystalSizes[size]
end

function nameOfReward(kind) return types[kind] or kind end

-- A card is named by its class or by one of its codes.
local function firstLevelOf(code)
    local named = record("cards", math.tointeger(code))
    local class = named and named.class_id or math.tointeger(code)
    for _, card in pairs(global_config.cards) do
        if card.class_id == class and card.level == 1 then return card end
    end
end

-- Nobody needs more fragments of a card that has its last level. He gets dark matter for them.
function exchangeSpareFragments(kind, code, count)
    local isCard, number = kind == "card_full", math.tointeger(code)
    if not number or not isCard and kind ~= "card_fragment" then return kind, code, count end
    local first = firstLevelOf(isCard and number or number // 100)
    local card = first and record("cards", world.get("cards", first.class_id, "code"))
    if not card or card.UpgradeTo then return kind, code, count end
    return "dark_matter", "", record("prices", "spare_fragment")[card.rarity] * count * (isCard and 5 or 1)
end

-- It answers with the type's name, the code and the count. All that the player's resources hold is a "resource" then.
local function plain(kind, code, count)
    kind, code, count = exchangeSpareFragments(nameOfReward(kind), tostring(code or ""), count)
    local share = kind == "resource_percent" and code or tostring(kind):match("^resource_(.+)_percent$")
    if share then return "resource", share, world.get("user", "limits", share) * count // 100 end
    if resourceIcons[kind] or crystalIcon(tostring(kind)) then return "resource", kind, count end
    return kind, code, count
end

local function giveFragments(card, number, count)
    if world.get("cards", card.class_id, "code") == 0 then world.set("cards", card.class_id, "code", card.code) end
    world.add("cards", card.class_id, number, count)
end

local givers = {}
function givers.resource(name, count) world.add("user", "resources", name, count) end
function givers.box(id, count) world.add("boxes", "inventory", id, count) end
function givers.cards_chest(code, count) world.add("containers", code, "count", count) end
function givers.rarity(code, count) world.add("inventory_general", code, "count", count) end
function givers.card_full(code, count)
    local card = firstLevelOf(code)
    if not card then return { code = "bad action" } end
    for number = 1, 5 do giveFragments(card, number, count) end
end
function givers.card_fragment(code, count)
    local fragment = record("fragments", math.tointeger(code))
    local card = fragment and firstLevelOf(math.tointeger(code) // 100)
    if not card then return { code = "bad action" } end
    giveFragments(card, fragment.fragment_num, count)
end

-- What is promised in goods grows with the Command Centre. Who names a reward asks for it, and so does who pays it.
local goods = { "minerals", "uranium", "gold_ore" }
function grownCount(kind, count)
    return holds(goods, kind) and count * centerConfig().goods_percent // 100 or count
end
function grownReward(reward) return { reward[1], reward[2], grownCount(reward[1], reward[3]) } end

-- It answers with a refusal for a type that nobody can be given. What was won or paid for is given whole, also above
-- what the storages hold: only collectors and loot stop there. A feature adds a type of its own to `rewardGivers`,
-- inside a function or from a file whose name comes after this one's.
rewardGivers = givers
function giveReward(kind, code, count)
    kind, code, count = plain(kind, code, count or 1)
    if not givers[kind] then return { code = "bad action" } end
    return givers[kind](code, count)
end

local function shown(icon, name, count)
    return { Icon = icon, Name = { Key = name }, Info = { Key = name }, Count = { Value = grouped(count) },
             CountValue = count }
end

local function named(section, code, icon, name, count)
    local entry = record(section, math.tointeger(code) or code) or {}
    return shown(entry.icon or icon, entry.name or name, count), entry
end

-- A letter brings several: "spice 500, box supply_box 2".
function rules.takeRewards(_, command)
    for reward in command.rewards:gmatch("[^,]+") do
        local kind, code, count = reward:match("^%s*(%S+)%s*(%S*)%s+(%d+)%s*$")
        local refusal = giveReward(kind, code, math.tointeger(count))
        if refusal then return refusal end
    end
end

local looks = {}
function looks.resource(name, count)
    local crystal = crystalIcon(name)
    if crystal then
        local look = shown(crystal, nil, count)
        look.Info = { Format = "reward_crystal", Values = { "embassy_" .. name } }
        return { CrystalReward = look }
    end
    return { ResourceReward = shown(resourceIcons[name] or "ui_icon_resources", "rtlv_" .. name, count) }
end
function looks.box(id, count)
    local box = named("Boxes", id, "ui_icon_reward_box", "reward_box", count)
    box.BoxId = id
    return { BoxReward = box }
end
function looks.rarity(code, count)
    local item, entry = named("inventory", code, "ui_icon_inventory", "reward_item", count)
    item.ActionIcon = entry.action_icon
    return { RarityReward = item }
end
function looks.card_full(code, count)
    local card = firstLevelOf(code)
    if not card then return looks.unknown_card_full(code, count) end
    local look = shown(tostring(card.class_id), "card_" .. card.class_id, count)
    look.Rarity = card.rarity
    return { CardReward = look }
end
function looks.card_fragment(code, count) return looks.card_full((math.tointeger(code) or 0) // 100, count) end
function looks.unknown_card_full(_, count)
    return { PseudoReward = shown("ui_icon_all_cards", "reward_card", count) }
end
function looks.cards_chest(code, count)
    return { PseudoReward = named("containers", code, "ui_icon_all_cards", "reward_cards", count) }
end
function looks.rest_point(_, count)
    return { PseudoReward = shown("ui_rest_point_100", "reward_rest_point", count) }
end
function looks.pseudo(code, count)
    return { PseudoReward = named("inventory", code, "ui_icon_prize", "reward_other", count) }
end
function looks.unlocker(code, count)
    return { UnlockerReward = named("unlockers", code, "ui_icon_lock_green", "reward_unlocker", count) }
end

function zo.getRewardWidgetModel(_, question)
    local kind, code, count = plain(question.type, question.code, question.count or 0)
    return (looks[kind] or looks.pseudo)(code, count)
end
