-- The window of a module's card.

function zo.getModuleInfo(_, question)
    local level = record("cards", question.moduleCode)
    local card = level and zo.getCards(nil, { cardClassId = level.class_id }).Items[1]
    if not card then return end
    local better, best = card.Activated and record("cards", level.UpgradeTo or 0) or level, level
    while best.UpgradeTo do best = record("cards", best.UpgradeTo) end
    local needs = card.NeedFragments > 0 and { Format = "module_fragments", Values = { tostring(card.NeedFragments) } }
    return {
        Card = { Label = card.Name, IconId = card.IconId, Rarity = card.Rarity, Fragments = card.Fragments,
                 ShowLock = not card.Activated, UnderCircleLabel = needs or { Key = "flr_max_level_text" } },
        Title = card.Name, TopText1 = { Key = "finc_item_rarity_" .. card.Rarity:lower() },
        TopText2 = { Key = "module_type" },
        Description = card.Description, ShowOwnerButton = card.OwnerMapId > 0,
        LineInfoData = {
            infoLine("module_bonus", "ui_icon_increase_damage", level.bonus, better.bonus, best.bonus, "%")
        },
        FieldInfoData = { infoField("module_fits", "ui_icon_target", { Key = "shop_item_" .. card.OwnerClassId }) },
        ActivateButton = { Text = { Key = "frc_activate_text" }, IsVisible = not card.Activated,
                           Grayscale = not card.CanBeActivated },
        UpgradeButton = { Text = { Key = "module_upgrade" }, IsVisible = better ~= level,
                          Grayscale = not card.CanUpgrade },
        ApplyButton = { Text = { Key = "module_apply" },
                        IsVisible = question.canApply and card.Activated and card.OwnerMapId == 0 }
    }
end
