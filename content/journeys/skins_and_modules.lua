-- situation: veteran
-- The veteran tries a hero's skin on, raises it, wears it and takes it off. Then he dresses his ship, chooses his
-- barrier's perk, looks at a tower's slot, dismisses units of his own and of his squad, and raises the cannon.
-- At last he reads the card of another player's hero.
-- cannot bear reopening: it counts the experience
local function on_card(name) tap(card .. "/#" .. name) wait_frames(15) end
wait_for_base()

local pad = object_of(46200)
local hero = world("map", pad, "hero_id")
open_building_card(pad, false)
read_card("hero")
on_card("SkinsHolder/Content/3101")
picture("hero_in_skin")
expect("the skin that is worn", world("heroes", hero, "skin"), 0)
on_card("UpgradeHeroSkinButton")
expect_soon("the skin's code", function() return world("cards", 31, "code") end, 3102)
on_card("ApplyHeroSkinButton")
expect("the skin that is worn", world("heroes", hero, "skin"), 31)
on_card("HeroSkinInfoButton")
picture("skin_info")
on_card("HeroSkinInfoButton")
on_card("SkinsHolder/Content/6000")
on_card("ApplyHeroSkinButton")
expect("the skin that is worn", world("heroes", hero, "skin"), 0)
wait_until_sent()

local function next_card(class, name)
    close_card()
    local id = object_of(class)
    open_building_card(id, false)
    read_card(name)
    return id
end

-- In this skin Helios fights with another weapon, and both of his cards tell it.
local function way_to_fight(upgrade)
    close_card()
    open_building_card(object_of(46100), upgrade)
    read_card("helios")
    on_card("SkinsHolder/Content/5301")
    return texts_of(card .. "/#FieldsLayout")
end
expect("what the upgrade card tells", way_to_fight(true), way_to_fight(false))

local ship = next_card(90100, "ship")
on_card("SkinsHolder/Content/6101")
on_card("ApplyShipSkinButton")
picture("ship_in_skin")
expect("the ship's skin", world("map", ship, "skin"), 61)
on_card("SkinsHolder/Content/90100")
on_card("ApplyShipSkinButton")
expect("the ship without its skin", world("map", ship, "skin"), 0)
wait_until_sent()

local barrier = next_card(11400, "barrier")
on_card("BarrierPerksHolder/Content/61101")
expect("the barrier's perk", world("map", barrier, "perk_code"), 61101)
wait_until_sent()

local tower = object_of(10100)
command("set_obj_module", 0, { obj_id = tower, card_class = 21, slot = 1 })
wait_until_sent()
next_card(10100, "tower")
on_card("AnimationGroup")
picture("module")
on_card("Reset")
expect("the tower's module", world("map", tower, "slot_1"), 0)
wait_until_sent()

local room = world("user", "units", "count")
next_card(60100, "military_base")
on_card("RemoveButton")
picture("dismissing")
on_card("Yes")
tap("UIFormMessageBox/#Yes")
wait_until("the unit's leaving", function() return world("user", "units", "count") < room end, 5)

next_card(45200, "squad_station")
on_card("RemoveButton")
on_card("Yes")
tap("UIFormMessageBox/#Yes")
wait_until_sent()
wait_until_closed("UIFormMessageBox")
close_card()

local center = take_action(40100, "upgrade_cc_cannon")
local cannon, experience = world("map", center, "cc_cannon"), world("user", "stats", "exp")
read_card("cannon")
expect("the empty rows of the cannon", empty_rows(), "")
local promised = tonumber(text_of("UIFormInfoAndUpgrade/#ExperienceCounter"):match("%d+"))
on_card("UpgradeButton")
command("finish_now", center)
expect("the cannon", world("map", center, "cc_cannon"), cannon + 1)
expect("the experience", world("user", "stats", "exp"), experience + promised)
wait_until_sent()

command("visit", 0, { visit_name = "Hollis" })
wait_for_object("UIFormVisit")
pass(3)
for _, class in ipairs({ 40100, 46200 }) do -- Both bases have the same objects first.
    tap_object(object_of(class))
    pass(1)
end
tap("46200_skins")
read_card("hero_of_another")
