using Ironvale.Combat.Control;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.Garage.Upgrades;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Hud;

/// <summary>
/// Shows a player whose tank was destroyed the time until it returns. Meanwhile the player can repair it or choose another
/// vehicle, but has to do so only if the tank is too worn to return.
/// </summary>
public sealed partial class UISpawnPanel : Component
{
    private const string k_KeyPreview = "UISpawn.";
    private const float k_step = 1 / 24f;

    // The time that a button needs to act after its key was pressed. The tank waits for that.
    private const float k_keySeconds = 0.3f;

    private static readonly Wait s_wait = Wait.Seconds(k_step);

    private Routine? m_coRoutineCountDown;
    private string m_SelectedTank = "";
    private string m_SelectDecal = "";
    private string m_SelectSkin = "";
    private double m_StartTime;
    private double m_KeyPressedAt;
    private bool m_RebuildPreview;

    public TankManager? tankManager { get; set; }

    /// <summary>The seconds from the opening of the panel until the tank returns.</summary>
    public float TimeToSpawn { get; set; }

    /// <summary>Called when the tank returns, with the vehicle, decals, paint scheme and durability.</summary>
    public Action<string, string, string, byte>? ActionToRespawn { get; set; }

    /// <summary>The template of the stand and camera for the vehicle's live picture.</summary>
    public Template m_PrefabTankPreview { get; set; } = null!;

    public UITankSelection m_UISelectedVehicle { get; set; } = null!;

    /// <summary>The bar for the time that is left.</summary>
    public Slider m_SliderCountDown { get; set; } = null!;

    /// <summary>The time that is left, in whole seconds.</summary>
    public Label m_Seconds { get; set; } = null!;

    /// <summary>The content, which is hidden while the player repairs the vehicle or chooses another one.</summary>
    public SceneObject m_Panel { get; set; } = null!;

    public UICelUpgInventory[] m_Slots { get; set; } = [];

    public AudioClip? m_RepairVeichicleClip { get; set; }

    public Button m_ButtonRepair { get; set; } = null!;

    public Button m_ButtonChange { get; set; } = null!;

    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    private static WindowsManager Windows => WindowsManager.Instance!;

    private static bool CanUseKeys => Windows.currentPanel == Windows.m_HUDPanel && !Windows.AnyModalActive();

    private string DrivenTank => tankManager?.m_LandVehicle?.vehicleID ?? "";

    public void onClickRepair()
    {
        Interrupt();
        RepairStand.Sell(DrivenTank, ShowRepaired, ActionOnBack);
    }

    public void onClickChangeVehicle()
    {
        Interrupt();
        Windows.ShowmUpgradePanel(
            DrivenTank, enumInitialFocus.defaultFocus, ActionOnBack, tankSelect, hideCurrentPanel: false,
            goBackWindowsWhenSelectTank: true);
    }

    protected override void OnCreated()
    {
        foreach (var button in (Button[])[m_ButtonRepair, m_ButtonChange])
            button.Object.Require<KvExButton>().handleJoyClick += OnKeyPressed;
    }

    protected override void OnEnabled()
    {
        m_RebuildPreview = false;
        ShowPanel(true);
        Player.onSlotsChange += UpdateGuiSlots;
        Player.onDecalChange += onDecalChange;
        Player.onSkinChange += onSkinChange;
        TimeEventManager.addListener(GameConsts.k_EVENT_CALC_DURABILIT, UpdateDurability);
        Load();
        ShowRepair(Player.SelectedDurabilit(DrivenTank));
    }

    protected override void OnDisabled()
    {
        if (PlayerDataManager.Instance is { } player)
        {
            player.onSlotsChange -= UpdateGuiSlots;
            player.onDecalChange -= onDecalChange;
            player.onSkinChange -= onSkinChange;
        }
        TimeEventManager.RemoveListener(GameConsts.k_EVENT_CALC_DURABILIT, UpdateDurability);
        PreviewTanks.DestroyTankPreview(k_KeyPreview);
        HUDPanel.ShowPlates(true);
    }

    /// <summary>Returns whether the key counts.</summary>
    private bool OnKeyPressed()
    {
        if (!CanUseKeys)
            return false;
        m_KeyPressedAt = Clock.GameTime;
        return true;
    }

    private void Load()
    {
        if (tankManager is null)
            return;
        m_SelectedTank = DrivenTank;
        m_UISelectedVehicle.tankID = m_SelectedTank;
        var owned = Player.GetUnlockedTank(m_SelectedTank);
        m_UISelectedVehicle.ShowDurability(owned.durability);
        RepairStand.ExplainOnce(owned);
        m_SelectDecal = owned.selectedDecal;
        m_SelectSkin = owned.selectedSkin;
        UpdateGuiSlots();
        BuildPreview(owned.durability);
        m_StartTime = Clock.GameTime;
        CountDownBar(0, TimeToSpawn);
    }

    private void BuildPreview(float durability) => PreviewTanks.AddTankPreview(
        k_KeyPreview, m_PrefabTankPreview, m_UISelectedVehicle, fitsCamera: true, m_SelectDecal, m_SelectSkin, durability);

    /// <summary>Shows or hides the content. The panel itself stays active.</summary>
    private void ShowPanel(bool shown)
    {
        if (m_RebuildPreview)
        {
            PreviewTanks.DestroyTankPreview(k_KeyPreview);
            BuildPreview(Player.GetUnlockedTank(m_SelectedTank).durability);
            m_RebuildPreview = false;
        }
        m_Panel.Active = shown;
        // The match's display is hidden together with the content, because it would be visible through the garage.
        HUDPanel.ShowPlates(shown);
    }

    private void Interrupt()
    {
        m_coRoutineCountDown?.Stop();
        ShowPanel(false);
    }

    private void UpdateGuiSlots()
    {
        var items = Player.GetSlotsInUse(m_SelectedTank);
        for (var i = 0; i < m_Slots.Length; i++)
        {
            m_Slots[i].Object.Active = i < items.Count;
            if (i >= items.Count)
                continue;
            m_Slots[i].AssingItem(items[i]);
            ShowStock(m_Slots[i], items[i]);
        }
    }

    /// <summary>
    /// Shows how many pieces the vehicle will bring along, since those that were used don't return with it. Equipment that the
    /// player doesn't place has no number.
    /// </summary>
    private void ShowStock(UICelUpgInventory cell, IItemUpgrade item)
    {
        int? left = ArtefactLibrary.Instance?.GetArtefactInSlot([item]) is [var kind]
            ? tankManager?.m_Instance.Get<SecondaryWeapon>()?.CountAfterChange(TankLibrary.GetTankDataForId(m_SelectedTank), kind)
            : null;
        cell.tx_count.Text = left?.ToString(Strings.cultureInfo) ?? "";
        cell.img.Color = left == 0 ? cell.m_lockedColour : Color.White;
    }

    private void UpdateDurability(object? change)
    {
        m_UISelectedVehicle.ShowDurability(Player.SelectedDurabilit(m_SelectedTank));
        ShowRepair(Player.SelectedDurabilit(DrivenTank));
    }

    private void ShowRepair(float durability) => RepairStand.ShowPrice(
        m_ButtonRepair, "SpawnPanel.tx_rapair", durability < KvRemoteSettings.DurabilityToEnableRapair);

    private void onDecalChange(string vehicleId, string decal)
    {
        if (vehicleId != m_SelectedTank)
            return;
        m_SelectDecal = Player.SelectedDecal(vehicleId, pPatentDecal: true);
        m_RebuildPreview = true;
    }

    private void onSkinChange(string vehicleId, string skin)
    {
        if (vehicleId != m_SelectedTank)
            return;
        m_SelectSkin = skin;
        m_RebuildPreview = true;
    }

    private void tankSelect(string vehicleId)
    {
        m_SelectedTank = vehicleId;
        m_SelectDecal = Player.SelectedDecal(vehicleId, pPatentDecal: true);
        m_SelectSkin = Player.GetUnlockedTank(vehicleId).selectedSkin;
        m_UISelectedVehicle.tankID = vehicleId;
        UpdateGuiSlots();
        m_RebuildPreview = true;
    }

    /// <summary>
    /// Called after the repair of the vehicle that was destroyed, even if the player has chosen another one meanwhile.
    /// </summary>
    private void ShowRepaired()
    {
        AudioManager.PlaySoundUI(m_RepairVeichicleClip);
        UpdateDurability(null);
    }

    private void ActionOnBack()
    {
        // At the end of a round, all panels are closed. Then nothing must be shown again.
        if (!Object.ActiveInTree || (!NetClient.IsActive && !NetServer.IsActive))
            return;
        ShowPanel(true);
        var remaining = (float)(m_StartTime + TimeToSpawn - Clock.GameTime);
        if (remaining > 0)
            CountDownBar(TimeToSpawn - remaining, TimeToSpawn);
        else
            CloseAndSpawn();
    }
}
