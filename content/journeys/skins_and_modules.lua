-- situation: veteran
-- The veteran tries a hero's skin on, raises it and wears it. Then he dresses his ship, and reads what his center brings.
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
wait_frames(40)
expect("the skin's code", world("cards", 31, "code"), 3102)
on_card("ApplyHeroSkinButton")
expect("the skin that is worn", world("heroes", hero, "skin"), 31)
on_card("HeroSkinInfoButton")
picture("skin_info")
on_card("UnderFieldsInfoButton")
read_card("hero_perk")
close_card()
wait_until_sent()
