-- Cards: skins of heroes and of the ship, and modules of towers.
-- Five fragments make one, and more of each raise its level.

local fragmentsOfCard = 5

local function wearerOf(class)
    for _, hero in ipairs(model_get_keys("heroes")) do
        if model_get("heroes", hero, "skin") == class then return math.tointeger(hero) end
    end
    return 0
end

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
    local owner = card.hero_class_id or card.obj_class_id or card.attach_target
    return {
        ClassId = first.class_id, Code = card.code, Level = owned and owned.level or 0,
        OwnerClassId = owner, OwnerIconId = tostring(owner), OwnerMapId = wearerOf(first.class_id),
        Rarity = card.rarity, Type = card.type, IconId = class, Name = { Key = "card_" .. class },
        NeedFragments = needed, Fragments = fragments,
        Activated = activated, CanUpgrade = activated and enough, CanBeActivated = not activated and enough
    }
end

function zo.getCards(_, filter)
    local function fits(card)
        return (filter.cardClassId or card.ClassId) == card.ClassId and (filter.cardCode or card.Code) == card.Code
            and (filter.ownerClassId or card.OwnerClassId) == card.OwnerClassId
            and (filter.ownerMapId or card.OwnerMapId) == card.OwnerMapId
            and (filter.cardType or card.Type) == card.Type and (not filter.availableItems or card.Activated)
    end
    local items = {}
    for _, first in pairs(global_config.cards) do
        local card = first.level == 1 and cardOf(first)
        if card and fits(card) then items[#items + 1] = card end
    end
    table.sort(items, function(one, other) return one.ClassId < other.ClassId end)
    return { Items = items }
end

local function skinsOf(hero) -- the first entry stands for wearing none
    local items, worn = {}, false
    for _, card in ipairs(zo.getCards(nil, { ownerClassId = hero }).Items) do
        items[#items + 1] = { Skin = card, ShowLock = not card.Activated, IsActive = card.OwnerMapId > 0 }
        worn = worn or card.OwnerMapId > 0
    end
    local bare = { ObjectType = "hero", Level = 1, ClassId = hero, IconId = tostring(hero), IsInteractable = worn }
    table.insert(items, 1, { Item = bare, IsActive = not worn })
    return items
end

function zo.getInfoAndUpgradeModel(_, question)
    return { Skins = record("heroes", question.classId + 1) and skinsOf(question.classId) or {} }
end

function zo.getSkinnableItems(_, question)
    local card = zo.getCards(nil, { cardClassId = question.classId }).Items[1]
    return { Items = card and skinsOf(card.OwnerClassId) or {} }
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
             Cost = { Value = card and tostring(card.NeedFragments) or "" } }
end

function zo.getFormModelCardFragmentSelect(_, question)
    local card = zo.getCards(nil, { cardClassId = question.classId }).Items[1]
    if not card then return end
    local function picture(number)
        local fragments = copy(card.Fragments)
        if number then fragments[number] = { Label = fragments[number].Label, Avalible = true, Highlight = true } end
        return { Label = card.Name, IconId = card.IconId, Rarity = card.Rarity, Fragments = fragments,
                 FragmentCode = number and card.ClassId * 100 + 10 + number or 0 }
    end
    local choice = {}
    for number = 1, fragmentsOfCard do choice[number] = picture(number) end
    return { Title = card.Name, ReturnText = { Key = "ds_ok" }, MainCard = picture(), FragmentedCards = choice }
end
