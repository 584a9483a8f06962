using Ironvale.Engine.Input;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;

namespace Ironvale.Garage.Upgrades;

// The button that buys or equips the chosen item.
public sealed partial class UILayoutGridUpgrade
{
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
            WindowsManager.Instance!.ShowConfirmPay(Offer.OfItem(item, Carrier), ConfirmBay, null);
            return;
        }
        UsingSelectItem(item);
        Leave();
    }

    /// <summary>
    /// Buys the chosen item for the menu tutorial. If the player has fewer coins than it costs, all of them are taken.
    /// </summary>
    public void OnClickSelectBayTutorial()
    {
        Offer.OfItem(m_CurrentSelectedItem!.item!, Carrier).Buy(forWhatIsThere: true);
        ConfirmBay();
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
        // The press that closes this panel must not also press a button of the garage behind it.
        InputFeed.ClearState();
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
                "UILayoutGridUpgrade.bb_needMorePatent", Strings.GetPatent(item.minLevel), Offer.PriceOf(item));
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
            textButton.Phrase = Phrase.Of("Geral.Price", Offer.PriceOf(item));
            m_bay = true;
        }
    }

    /// <summary>
    /// The vehicle that carries what the player buys or equips: the one that the garage shows or, if the player doesn't own that,
    /// the player's selected one.
    /// </summary>
    private static string Carrier => Player.IsTankUnlocked(Shown.tankId) ? Shown.tankId : Player.SelectedTank;

    private static string CarrierName => Strings.GetValue(TankLibrary.GetTankDataForId(Carrier).name);

    private static bool HasNeeded(IItemUpgrade item) => HasNeeded(item, Shown.MyItems);

    /// <summary>Whether the player owns what the item needs. If it needs several, one of them is enough.</summary>
    internal static bool HasNeeded(IItemUpgrade item, IReadOnlyList<IItemUpgrade> owned) =>
        item.preReq is not { Count: > 0 } needs
        || needs.Exists(needed =>
            needed.itemName == GameConsts.k_selectTank || FamilyUpgradeBase.getItemInList(needed, owned) is not null);

    private void ConfirmBay()
    {
        var cell = m_CurrentSelectedItem!;
        var item = cell.item!;
        cell.isLock = false;
        s_UpgradeParams = Renew(Shown);
        MarkOffers();
        ShowStock(cell);
        DrawLines(m_model!);
        cell.borderColor = m_SelectColor;
        ChangeVisualItem();
        // Decals and paint schemes need no slot.
        if (item is DecalItem or SkinItem || (item is not ConsumableItem && Player.HasFreeSlot(Carrier)))
            UsingSelectItem(item);
        else if (item is NonConsumableItem { isSelect: true })
            TellThatNoPlaceIsFree(item);
        ConfigButton(cell);
        AudioManager.Instance?.PlayBayItem();
        // The dialog about the payment closes only after this method, so the next question is asked one frame later.
        if (item is ConsumableItem booster)
            StartRoutine(CoroutineUtil.CoExecuteAction(
                (Wait?)null, () => BoosterQuestion.AskAfterPurchase(
                    booster, ItemUpgradeBase.TextOf(booster)[0], m_UsingSound, () => ShowStock(cell))));
    }

    /// <summary>
    /// Tells the player that the new equipment isn't on the vehicle yet. The player decides what makes room for it.
    /// </summary>
    private void TellThatNoPlaceIsFree(IItemUpgrade item)
    {
        m_noPlace = Strings.GetValue(
            "UpgradePanel.tx_noPlace", ItemUpgradeBase.TextOf(item)[0], Strings.GetValue("UILayoutGridUpgrade.bb_select"),
            CarrierName);
        WindowsManager.Toast(m_noPlace, k_noPlaceSeconds);
    }

    /// <summary>Equips the vehicle with an item, or puts a decal or paint scheme on it.</summary>
    private static void UsingSelectItem(IItemUpgrade item)
    {
        var former = Player.GetSlotsInUse(Carrier);
        Player.Fit(item, Carrier);
        UIUpgradePanel.TellRemoved(Carrier, former);
    }
}
