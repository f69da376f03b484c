-- situation: outpost
-- The shop's decorations have sections. The galactic port has its place in space, where the player is led.
wait_for_base()
local function open_page(category)
    tap("UIFormShopButton/Button")
    settle()
    tap("UIFormShop/#" .. category)
    settled_picture("shop_" .. category)
end
tap("UIFormSquadButton/SquadButton") -- Who has no station is shown where it is sold.
settle()
tap("UIFormMessageBox/#Yes")
settle()
tap("UIFormShop/=Squad Station")
wait_for_object("45200_refuse")
settle()
tap("45200_refuse")
settle()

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
wait_until_sent()
