-- situation: outpost
-- Buttons outside of the shop lead to its pages. Its decorations have sections. The galactic port has its place in
-- space, where the player is led.
wait_for_base()
local function open_page(category)
    tap("UIFormShopButton/Button")
    settle()
    tap("UIFormShop/#" .. category)
    settled_picture("shop_" .. category)
end
local function look_at_building(name, class)
    tap("UIFormShop/=" .. name)
    wait_for_object(class .. "_refuse")
    settle()
    tap(class .. "_refuse")
    settle()
end
tap("UIFormSquadButton/SquadButton") -- Who has no station is shown where it is sold.
settle()
tap("UIFormMessageBox/#Yes")
settle()
look_at_building("Squad Station", 45200)
tap("UIFormResources/#DronesGroup/#Plus")
settle()
look_at_building("Drone Bay", 80100)

open_page("Decorations")
tap("UIFormShop/#Root")
settled_picture("section")
for _ = 1, 2 do
    tap("UIFormShop/#BackButton")
    settle()
end
tap("UIFormShop/#Close")
settle()

open_page("Resources")
slide_to("UIFormShop/=Galactic Port")
tap("UIFormShop/=Galactic Port")
wait_for_space()
expect("the port", world("galactic_port", "data", "built"), 1)
expect("the embassy has goods, and says when others come", world("embassy", "shop", "generated") > now(), true)
wait_until_sent()
