using Ironvale.Combat.Control;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;

namespace Ironvale.Garage.Upgrades;

// The button that buys or equips the chosen item.
public sealed partial class UILayoutGridUpgrade
{
    private const string k_source = "Game";

    // Seconds for which input is ignored after this panel has closed itself. Otherwise the press that closed it could also press
    // a button of the garage behind it.
    private const float k_deafSeconds = 0.2f;

    // The scale of the chosen cell.
    private const float k_chosenSize = 1.16f;

    private const float k_noPlaceSeconds = 8;

    // Whether the button buys the item; otherwise it equips it.
    private bool m_bay;

    // The message that the vehicle has no place for the equipment that was just bought.
    private string m_noPlace = "";

    public void OnClickSelectBay()
    {
        if (m_CurrentSelectedItem?.item is not { } item)
            return;
        if (m_bay)
        {
            WindowsManager.Instance!.ShowConfirmPay(
                AskFor(item), item.itemName, CalcCost(item), PaymentId.Of(item, Shown.tankId), (_, _) => ConfirmBay(), null);
            return;
        }
        UsingSelectItem(item);
        Leave();
    }

    private static string AskFor(IItemUpgrade item)
    {
        var question = Strings.GetValue("BayConfirmPanel.tx_msg", TextOf(item)[0]);
        var hindrance = item switch
        {
            NonConsumableItem { isSelect: true } when !HasFreePlace => "BayConfirmPanel.tx_noPlace",
            ConsumableItem when !Player.BuffersAvaliable => "BayConfirmPanel.tx_boosterWaits",
            _ => "",
        };
        return hindrance.Length > 0 ? $"{question}\n<size=18>{Strings.GetValue(hindrance, CarrierName)}</size>" : question;
    }

    /// <summary>
    /// Buys the chosen item for the menu tutorial. If the player has fewer coins than it costs, all of them are taken.
    /// </summary>
    public void OnClickSelectBayTutorial()
    {
        var item = m_CurrentSelectedItem!.item!;
        StarterKit.Pay(Player, item.itemName, CalcCost(item), PaymentId.Of(item, Shown.tankId));
        ConfirmBay();
        Player.SaveDataAsync();
        Leave();
    }

    public void onSelectElement(UiEvent happened, UICelUpgInventory cell)
    {
        var isFirst = m_CurrentSelectedItem is null;
        if (m_CurrentSelectedItem is { } before && before != cell)
        {
            before.borderColor = BorderOf(before);
            Tween.Of(before).Scale(before.Object, 1, 0.12f).Play();
        }
        m_CurrentSelectedItem = cell;
        Shown.lestSelectedItem = cell.item;
        // A click on an empty place removes the focus. The next key then gives it back to the chosen cell.
        Object.Require<UISelectOnInput>().selectedObject = cell.Object;
        cell.borderColor = m_SelectColor;
        // Later cells may cover the edge of the enlarged one. It isn't moved to the end of the grid to be drawn last, because the
        // order of the cells decides which item each one shows.
        Tween.Of(cell).Scale(cell.Object, k_chosenSize, 0.12f).Play();
        if (isFirst)
            ChangeVisualItem();
        else
            m_CanvasGroupAnime.playAnimation(ref m_SequenceFadeOut, ChangeVisualItem);
        ConfigButton(cell);
    }

    /// <summary>
    /// Buys or equips an item when it is submitted by key or pad, because moving the focus to the button would choose other
    /// items.
    /// </summary>
    private void UseBySubmit(UiEvent happened, UICelUpgInventory cell)
    {
        if (happened.Kind == UiEventKind.Submit && m_bb_Select.IsInteractable)
            OnClickSelectBay();
    }

    private static void Leave()
    {
        if (InputModuleActionAdapter.Instance is { } adapter)
        {
            adapter.inputModule.Enabled = false;
            KvQueueRunner.ExecuteAfterTime(k_deafSeconds, () => adapter.inputModule.Enabled = true);
        }
        WindowsManager.Instance!.GoBackWindow();
    }

    private void ConfigButton(UICelUpgInventory cell)
    {
        var item = cell.item!;
        m_bb_Select.Object.Active = item.itemName != GameConsts.k_selectTank;
        // Owned items can be equipped at any rank.
        m_bb_Select.Interactable = cell.Avaliable || (!cell.isLock && item is not ConsumableItem);
        if (!m_bb_Select.Interactable)
        {
            textButton.Phrase = Phrase.Of(
                "UILayoutGridUpgrade.bb_needMorePatent", Strings.GetPatent(item.minLevel), CalcCost(item));
        }
        else if (!cell.isLock && item is not ConsumableItem)
        {
            m_bb_Select.Object.Active &= item.isSelect;
            m_bb_Select.Interactable = !Player.IsFitted(Carrier, item);
            textButton.Phrase = Phrase.Of(
                m_bb_Select.Interactable ? "UILayoutGridUpgrade.bb_select" : "UILayoutGridUpgrade.tx_inUse");
            m_bay = false;
        }
        else if (!HasNeeded(item))
        {
            m_bb_Select.Interactable = false;
            textButton.Phrase = Phrase.Of("UILayoutGridUpgrade.bb_prereq");
        }
        else
        {
            textButton.Phrase = Phrase.Of("Geral.Price", CalcCost(item));
            m_bay = true;
        }
    }

    /// <summary>
    /// The vehicle that carries what the player buys or equips: the one that the garage shows or, if the player doesn't own that,
    /// the player's selected one.
    /// </summary>
    private static string Carrier => Player.IsTankUnlocked(Shown.tankId) ? Shown.tankId : Player.SelectedTank;

    private static string CarrierName => Strings.GetValue(TankLibrary.GetTankDataForId(Carrier).name);

    private static bool HasFreePlace => Player.CountSlotsInUse < TankLibrary.GetTankDataForId(Carrier).maxSlots;

    private static bool HasNeeded(IItemUpgrade item) => HasNeeded(item, Shown.MyItems);

    /// <summary>Whether the player owns what the item needs. If it needs several, one of them is enough.</summary>
    internal static bool HasNeeded(IItemUpgrade item, IReadOnlyList<IItemUpgrade> owned) =>
        item.preReq is not { Count: > 0 } needs
        || needs.Exists(needed =>
            needed.itemName == GameConsts.k_selectTank || FamilyUpgradeBase.getItemInList(needed, owned) is not null);

    /// <summary>
    /// The price of an item. For mines, machine-gun stands, drones and radars it doubles with each item of the family that the
    /// player owns, up to a limit.
    /// </summary>
    private static int CalcCost(IItemUpgrade item)
    {
        var kind = Shown.Family.FamilyType;
        if (kind == itemFamily.Vehicle)
            return item.cost;
        var owned = kind is itemFamily.Mine or itemFamily.MgStand or itemFamily.Drone or itemFamily.Radar
            ? Shown.MyItems.Count(mine => mine.family == kind)
            : 0;
        return (int)Math.Round(Math.Min(KvRemoteSettings.MAX_COINS_PER_UPGRADE, Math.Pow(2, owned) * item.cost));
    }

    private void ConfirmBay()
    {
        var cell = m_CurrentSelectedItem!;
        var item = cell.item!;
        cell.isLock = false;
        Grant(item);
        MarkOffers();
        ShowStock(cell);
        DrawLines(m_model!);
        cell.borderColor = m_SelectColor;
        ChangeVisualItem();
        // Decals and paint schemes need no slot.
        if (item is DecalItem or SkinItem || (item is not ConsumableItem && HasFreePlace))
            UsingSelectItem(item);
        else if (item is NonConsumableItem { isSelect: true })
            TellThatNoPlaceIsFree(item);
        ConfigButton(cell);
        AudioManager.Instance?.PlayBayItem();
        // The dialog about the payment closes only after this method, so the next question is asked one frame later.
        if (item is ConsumableItem booster)
            StartRoutine(CoroutineUtil.CoExecuteAction(
                (Wait?)null, () => BoosterQuestion.AskAfterPurchase(
                    booster, TextOf(booster)[0], m_UsingSound, () => ShowStock(cell))));
    }

    /// <summary>
    /// Tells the player that the new equipment isn't on the vehicle yet. The player decides what makes room for it.
    /// </summary>
    private void TellThatNoPlaceIsFree(IItemUpgrade item)
    {
        m_noPlace = Strings.GetValue(
            "UpgradePanel.tx_noPlace", TextOf(item)[0], Strings.GetValue("UILayoutGridUpgrade.bb_select"), CarrierName);
        WindowsManager.Toast(m_noPlace, k_noPlaceSeconds);
    }

    private static void Grant(IItemUpgrade item)
    {
        switch (item)
        {
            case DecalItem decal:
                Player.AddDecalItems(decal, k_source, pAutoSave: true);
                Shown.MyItems = [.. Player.GetMyDecalItems()];
                break;
            case ConsumableItem booster:
                Player.AddConsumableItems(booster, k_source, pAutoSave: true);
                Shown.MyItems = [.. Player.GetMyConsumableItems()];
                break;
            case SkinItem skin:
                Player.AddSkinItems(skin, k_source, pAutoSave: true);
                Shown.MyItems = [.. Player.GetMySkinItems()];
                break;
            case NonConsumableItem upgrade:
                var mine = Shown.MyItems;
                Player.AddNonConsumableItems(Shown.tankId, upgrade, ref mine, k_source, pAutoSave: true);
                Shown.MyItems = mine;
                break;
        }
    }

    /// <summary>Equips the vehicle with an item, or puts a decal or paint scheme on it.</summary>
    private static void UsingSelectItem(IItemUpgrade item)
    {
        switch (item.family)
        {
            case itemFamily.Decal:
                var decals = Player.SelectedDecal(Carrier, pPatentDecal: true).Split(';');
                var old = UpgradeLibrary.DecalList.familyList[0].GetItenByType(decals, ((DecalItem)item).decalType);
                Player.AddDecal(Carrier, item.itemName, old?.itemName ?? "");
                break;
            case itemFamily.Skin:
                Player.ChangeSkin(Carrier, item.itemName);
                break;
            case not itemFamily.Vehicle when ItemUpgradeBase.GetFirstSelectItem(item) is { } equipment:
                var former = Player.GetSlotsInUse(Carrier);
                Player.addInSlot(equipment, TankLibrary.GetTankDataForId(Carrier).maxSlots);
                UIUpgradePanel.TellRemoved(Carrier, former);
                break;
        }
    }
}
