using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.Garage.Upgrades;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;

namespace Ironvale.Garage;

// Handles clicks on items: equipment goes into the vehicle's slots, decals and paint schemes are put on the vehicle, and boosters
// are started.
public sealed partial class UIUpgradePanel
{
    private const float k_flightSeconds = 0.35f;
    private const float k_newsSeconds = 4;

    // The number of clicks on the chosen cell, including the one that chose it.
    private int m_SelectCelUpgInventoryClickCount;

    /// <summary>The cells for the vehicle's slots. There are enough for the vehicle with the most slots.</summary>
    public UICelUpgInventory[] m_Slots { get; set; } = [];

    /// <summary>The group of the slots. It is hidden for a vehicle that isn't owned.</summary>
    public UiGroup m_slotsGroup { get; set; } = null!;

    /// <summary>The picture that flies between the items and the slots.</summary>
    public Image m_ObjAnime { get; set; } = null!;

    /// <summary>The picture of an empty slot.</summary>
    public Texture? m_MaskTexture { get; set; }

    /// <summary>The sound when a press on an item opens the panel where the player buys items.</summary>
    public AudioClip? m_AudioClipSelectButton { get; set; }

    public void onClickCelElement(UiEvent happened, UICelUpgInventory cell)
    {
        // The cell may have kept the focus while another one was chosen.
        if (cell != m_LestSelectCelUpgInventory)
            onSelectElement(happened, cell);
        m_SelectCelUpgInventoryClickCount++;
        // The first click only chooses an item. Keys and pads have already chosen it by moving there.
        if (m_SelectCelUpgInventoryClickCount == 1 && happened.Kind != UiEventKind.Submit)
            return;
        if (cell.isLock || (m_currentTanksIsUnlock && cell.family == itemFamily.Vehicle))
        {
            AudioManager.PlaySoundUI(m_AudioClipSelectButton);
            OnClickUpgrade();
            return;
        }
        if (m_LestSelectCelUpgInventory?.item is not { } item)
            return;
        switch (cell.family)
        {
            case itemFamily.Decal when m_currentTanksIsUnlock:
                AudioManager.PlaySoundUI(m_UsingSound);
                ToggleDecal((DecalItem)item);
                break;
            case itemFamily.Skin when m_currentTanksIsUnlock:
                AudioManager.PlaySoundUI(m_UsingSound);
                Player.ChangeSkin(m_LastVehicleId, Player.SelectedSkin(m_LastVehicleId) == item.itemName ? "" : item.itemName);
                break;
            case itemFamily.Consumable:
                UseBooster((ConsumableItem)item);
                break;
            case itemFamily.Mine or itemFamily.MgStand or itemFamily.Drone or itemFamily.Radar when m_currentTanksIsUnlock:
                AudioManager.PlaySoundUI(m_UsingSound);
                AddRemoveSlot(m_LestSelectCelUpgInventory);
                break;
        }
        ShowAbout();
    }

    private static string[] Decals(string vehicleId) =>
        vehicleId.Length == 0 ? [] : Player.SelectedDecal(vehicleId, pPatentDecal: true).Split(';');

    /// <summary>Adds or removes a decal. A vehicle has at most one decal of each type.</summary>
    private void ToggleDecal(DecalItem decal)
    {
        if (Player.IsFitted(m_LastVehicleId, decal))
            Player.RemoveDecal(m_LastVehicleId, decal.itemName);
        else
            Player.Fit(decal, m_LastVehicleId);
    }

    private void UseBooster(ConsumableItem booster)
    {
        if (Player.BufferInUse(booster.itemName))
            return;
        if (!Player.HaveConsumableItem(booster.itemName))
        {
            AudioManager.PlaySoundUI(m_AudioClipSelectButton);
            OnClickUpgrade();
        }
        else if (Player.BuffersAvaliable)
        {
            BoosterQuestion.Ask(booster, news: "", m_UsingSound, ShowAbout);
        }
    }

    private void AddRemoveSlot(UICelUpgInventory cell)
    {
        var item = cell.item!;
        if (Player.IsFitted(m_LastVehicleId, item))
        {
            var index = Player.RemoveSlot(item);
            AnimeChangeSlot(m_Slots[index], cell, isByUser: false);
        }
        else
        {
            var former = Player.GetSlotsInUse(m_LastVehicleId);
            var index = Player.Fit(item, m_LastVehicleId);
            TellRemoved(m_LastVehicleId, former);
            AnimeChangeSlot(cell, m_Slots[index], isByUser: true);
        }
    }

    /// <summary>Tells the player which equipment had to make room for another one.</summary>
    /// <param name="vehicleId">The vehicle.</param>
    /// <param name="former">The vehicle's equipment before the change.</param>
    internal static void TellRemoved(string vehicleId, IEnumerable<IItemUpgrade> former)
    {
        if (former.FirstOrDefault(item => !Player.IsFitted(vehicleId, item)) is not { } removed)
            return;
        var name = ItemUpgradeBase.TextOf(removed)[0];
        WindowsManager.Answer(Strings.GetValue("UpgradePanel.tx_madeRoom", name), k_newsSeconds);
    }

    private void UpdateGuiSlots()
    {
        if (m_init && m_LastVehicleId.Length > 0)
            ConfigSlots(m_LastVehicleId, m_currentTanksIsUnlock);
    }

    private void ConfigSlots(string vehicleId, bool isOwned)
    {
        EquipmentRow.Show(m_Slots, vehicleId, m_MaskTexture);
        m_slotsGroup.Alpha = isOwned ? 1 : 0;
        foreach (var slot in m_Slots)
            slot.UsingItem(isOwned && slot is { item: not null, isLock: false });
        foreach (var cell in CellsOf(k_equipment))
            cell.UsingItem(!cell.isLock && Player.IsFitted(vehicleId, cell.item!));
    }

    /// <summary>Moves the item's picture from one cell to the other.</summary>
    private void AnimeChangeSlot(UICelUpgInventory from, UICelUpgInventory to, bool isByUser)
    {
        var flying = m_ObjAnime.Object;
        Tween.StopAll(m_ObjAnime);
        m_ObjAnime.Rect.Size = from.Rect.Size;
        flying.Position = from.img.Rect.Position;
        flying.LocalScale = Vector3.One;
        m_ObjAnime.Texture = (isByUser ? from : to).img.Texture;
        m_ObjAnime.Enabled = true;
        if (isByUser)
            to.img.Enabled = false;
        Tween.Of(m_ObjAnime).Scale(flying, to.Rect.Width / from.Rect.Width, k_flightSeconds).Play();
        Tween.Of(m_ObjAnime).Move(flying, to.img.Rect.Position, k_flightSeconds).Call(() =>
        {
            m_ObjAnime.Enabled = false;
            to.img.Enabled = true;
        }).Play();
    }

    private void ShowHideImgUsageBuffer(bool isByTimer)
    {
        m_saveChanges |= !isByTimer;
        if (!m_init)
            return;
        foreach (var cell in CellsOf(k_boosters))
        {
            if (cell is { isLock: false, item: ConsumableItem booster })
                ShowBooster(cell, booster);
        }
    }

    private void SelectDecal()
    {
        var decals = Decals(m_LastVehicleId);
        foreach (var cell in CellsOf(k_decals))
            cell.UsingItem(!cell.isLock && decals.Contains(cell.item?.itemName));
    }

    private void SelectSkin()
    {
        var skin = Player.SelectedSkin(m_LastVehicleId);
        foreach (var cell in CellsOf(k_skins))
            cell.UsingItem(!cell.isLock && cell.item?.itemName == skin);
    }

    private void ChangeItemUpgradeDecal(string vehicleId, string decal) => ShowLook(vehicleId, decal, k_decals);

    private void ChangeItemUpgradeSkin(string vehicleId, string skin) => ShowLook(vehicleId, skin, k_skins);

    private void ShowLook(string vehicleId, string chosen, int line)
    {
        m_saveChanges = true;
        if (!m_init)
            return;
        // The look can also change while the player looks at other items, when a profile arrives that another device has saved.
        if (m_LestSelectCelUpgInventory is { family: itemFamily.Decal or itemFamily.Skin })
            UpdataSelection(chosen, line);
        UpdateLineAvaliableItemUpgrade(line);
        ShowPictureOfVehicle();
        var index = m_HorizontalScrollSnap.IndexOf(vehicleId);
        if (index < 0)
            return;
        ReplaceVehicleData(m_HorizontalScrollSnap.GetCellData()[index] with
        {
            decal = Player.SelectedDecal(vehicleId, pPatentDecal: true),
            skin = Player.SelectedSkin(vehicleId),
        });
    }
}
