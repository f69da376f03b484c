-- situation: settled
-- The shop sells what has its own place: a factory, its laboratory, the port. Decorations have sections.
wait_for_base()
local function open_page(category)
    tap("UIFormShopButton/Button")
    settle()
    tap("UIFormShop/#" .. category)
    settled_picture("shop_" .. category)
end
open_page("Decorations")
tap("UIFormShop/#Root")
settled_picture("section")
tap("UIFormShop/#BackButton")
settled_picture("sections_again")
tap("UIFormShop/#BackButton")
settled_picture("categories")
