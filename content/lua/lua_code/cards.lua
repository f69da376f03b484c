-- Cards: skins of heroes and of the ship, and modules of towers.
-- Five fragments make one, and more of each raise its level.

local fragmentsOfCard = 5

local function wearerOf(class)
    for _, hero in ipairs(model_get_keys("heroes")) do
        if model_get("heroes", hero, "skin") == class then return math.tointeger(hero) end
    end
    return model_get("cards", tostring(class), "map_id")
end

local function ownerOf(card) return card.hero_class_id or card.obj_class_id or card.attach_target end

local function cardOf(first)
    local class = tostring(first.class_id)
    local owned = record("cards", model_get("cards", class, "code"))
    local card, activated = owned or first, model_get("cards", class, "activated") > 0
    local needed = activated and (card.fragments_to_upgrade or 0) or 1
    local fragments, enough = {}, needed > 0
    for number = 1, fragmentsOfCard do
        local count = model_get("cards", class, tostring(number))
        fragments[number] = { Label = { Value = tostring(count) }, Avalible = count > 0 }
        enough = enough and count >= needed
    end
    local owner = ownerOf(first)
    return {
        ClassId = first.class_id, Code = card.code, Level = owned and owned.level or 0,
        OwnerClassId = owner, OwnerIconId = tostring(owner), OwnerMapId = wearerOf(first.class_id),
        Rarity = card.rarity, Type = card.type, IconId = class, Name = { Key = "card_" .. class },
        Description = { Key = "card_desc_" .. class }, NeedFragments = needed, Fragments = fragments,
        Activated = activated, CanUpgrade = activated and enough, CanBeActivated = not activated and enough,
        Locked = card.type == "module" and not activated,
        LockedReason = { Key = enough and "module_complete" or "module_locked" },
        OnClickError = needed == 0 and { Key = "err_aec_max_level_reached" } or nil
    }
end

local readCards, firstLevels, firstOfClass

-- Each class's first level, in the order of the configuration, and by class: most questions are for one card, and come
-- once for each tile of a list.
local function firstCards(classId)
    if readCards ~= global_config.cards then
        readCards, firstLevels, firstOfClass = global_config.cards, {}, {}
        for _, card in pairs(readCards) do
            if card.level == 1 then
                firstLevels[#firstLevels + 1] = card
                firstOfClass[card.class_id] = card
            end
        end
    end
    return classId and { firstOfClass[classId] } or firstLevels
end

function zo.getCards(_, filter)
    local function mayFit(first) -- It spares most questions the work of describing every card.
        return (filter.ownerClassId or ownerOf(first)) == ownerOf(first)
            and (filter.cardType or first.type) == first.type
    end
    local function fits(card)
        return (filter.cardCode or card.Code) == card.Code and (filter.ownerMapId or card.OwnerMapId) == card.OwnerMapId
            and (filter.availableItems == nil or filter.availableItems == card.Activated)
    end
    local items = {}
    for _, first in ipairs(firstCards(filter.cardClassId)) do
        local card = mayFit(first) and cardOf(first)
        if card and fits(card) then items[#items + 1] = card end
    end
    table.sort(items, function(one, other) return one.ClassId < other.ClassId end)
    return { Items = items }
end

local ship = 90100

local function isHero(class) return record("heroes", class + 1) ~= nil end

local function skinsOf(owner) -- The first entry stands for wearing none.
    local items, worn = {}, false
    for _, card in ipairs(zo.getCards(nil, { ownerClassId = owner }).Items) do
        items[#items + 1] = { Skin = card, ShowLock = not card.Activated, IsActive = card.OwnerMapId > 0 }
        worn = worn or card.OwnerMapId > 0
    end
    local kind = owner == ship and "ship" or isHero(owner) and "hero" or "common"
    local bare = { ObjectType = kind, ClassId = owner, IconId = tostring(owner),
                   Level = math.max(world.get("user", "upgrades", owner) - owner, 1), IsInteractable = worn }
    table.insert(items, 1, { Item = bare, IsActive = not worn })
    return items
end

function zo.getInfoAndUpgradeModel(_, question)
    local hasSkins = question.classId == ship or isHero(question.classId)
    return { Skins = hasSkins and skinsOf(question.classId) or {} }
end

-- These are the cards whose fragments the squad can be asked for. A look without a skin can't be chosen there.
function zo.getSkinnableItems(_, question)
    local items = skinsOf(question.classId)
    items[1].Item.IsInteractable = false
    return { Items = #items > 1 and items or {} }
end

function zo.getHeroesSkinsClassIds(_, question)
    local classes = {}
    for _, card in ipairs(zo.getCards(nil, { ownerClassId = question.heroClassId }).Items) do
        classes[#classes + 1] = card.ClassId
    end
    return { AllSkinsClassIds = classes }
end

function zo.getUpgradeCardButtonInfo(_, question)
    local card = zo.getCards(nil, { cardClassId = question.card_class_id }).Items[1]
    local can = card and (card.CanUpgrade or card.CanBeActivated) or false
    return { CanUpgrade = can, ButtonIsGrayScaled = not can,
             Cost = { Key = card and card.Activated and "cards_raise" or "cards_assemble" } }
end

function zo.getFormModelCardFragmentSelect(_, question)
    local card = zo.getCards(nil, { cardClassId = question.classId }).Items[1]
    if not card then return end
    local function picture(number) -- of that fragment alone, or of the whole card
        local fragments = {}
        for place, fragment in ipairs(card.Fragments) do
            local isIt = place == number
            fragments[place] = number and { Label = fragment.Label, Avalible = isIt, Highlight = isIt } or fragment
        end
        return { Label = card.Name, IconId = card.IconId, Rarity = card.Rarity, Fragments = fragments,
                 FragmentCode = number and card.ClassId * 100 + 10 + number or 0,
                 UnderCircleLabel = number and { Format = "{0}/{1}",
                     Values = { fragments[number].Label.Value, tostring(card.NeedFragments) } } }
    end
    local choice = {}
    for number = 1, fragmentsOfCard do choice[number] = picture(number) end
    return { Title = { Key = "frcf_title_text" }, ReturnText = { Key = "fsqc_back_button" },
             MainCard = picture(), FragmentedCards = choice }
end

-- Rules

local function ownedCard(class) return record("cards", world.get("cards", class, "code")) end

local function payFragments(class, price)
    local refusal
    for number = 1, fragmentsOfCard do
        local have = world.get("cards", class, number)
        world.add("cards", class, number, -price)
        refusal = refusal or have < price and { code = "err_aec_not_enough_fragments" } or nil
    end
    return refusal
end

-- Fragments from mates bring no code, so a card may have its first one only now.
function rules.activateCard(_, command)
    local class = command.card_class
    local first = firstCards(class)[1]
    if not first or world.get("cards", class, "activated") > 0 then return { code = "bad action" } end
    if not ownedCard(class) then world.set("cards", class, "code", first.code) end
    world.set("cards", class, "activated", 1)
    return payFragments(class, 1)
end

-- With the last level of a card, what is left of its fragments becomes dark matter.
local function sellSpareFragments(class)
    for number = 1, fragmentsOfCard do
        local left = world.get("cards", class, number)
        world.add("cards", class, number, -left)
        if left > 0 then giveReward("card_fragment", class * 100 + 10 + number, left) end
    end
end

function rules.upgradeCard(_, command)
    local class = command.card_class_id
    local card = ownedCard(class)
    if world.get("cards", class, "activated") == 0 then return rules.activateCard(nil, { card_class = class }) end
    if not card.fragments_to_upgrade then return { code = "max level reached" } end
    world.set("cards", class, "code", card.UpgradeTo)
    local refusal = payFragments(class, card.fragments_to_upgrade)
    if not refusal and not ownedCard(class).UpgradeTo then sellSpareFragments(class) end
    return refusal
end

-- The wearer names its card in `key`, and the card its wearer in `backKey`. Without a class it takes the card off.
local function wear(section, id, key, backKey, class, fits)
    local card = class and world.get("cards", class, "activated") > 0 and ownedCard(class)
    if class and not (card and fits(card)) then return { code = "bad action" } end
    local before, formerWearer = world.get(section, id, key), class and world.get("cards", class, backKey) or 0
    if before ~= 0 then world.set("cards", before, backKey, 0) end
    if formerWearer ~= 0 then world.set(section, formerWearer, key, 0) end
    world.set(section, id, key, class or 0)
    if class then world.set("cards", class, backKey, id) end
end

function rules.dressHero(_, command)
    local hero = record("heroes", world.get("heroes", command.hero_id, "code"))
    return wear("heroes", command.hero_id, "skin", "hero_id", command.skin_class,
                function(card) return hero and card.hero_class_id == hero.class_id end)
end

function rules.dressObject(_, command)
    local item = itemAt(command.obj_id)
    if not item then return { code = "bad action" } end -- A profile shows a ship that stands nowhere.
    return wear("map", command.obj_id, "skin", "map_id", command.skin_class,
                function(card) return card.obj_class_id == item.class_id end)
end

function rules.fitModule(_, command)
    local item = itemAt(command.obj_id)
    if not item then return { code = "bad action" } end
    return wear("map", command.obj_id, "slot_" .. command.slot, "map_id", command.card_class, function(card)
        return card.attach_target == item.class_id and not needsCenter(card)
    end)
end
