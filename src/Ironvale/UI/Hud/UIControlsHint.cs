using Ironvale.Combat.Control;
using Ironvale.Combat.Items;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.UI.Hud;

/// <summary>Explains the controls of the input devices that the player has.</summary>
public sealed class UIControlsHint : Component
{
    public SceneObject m_Keyboard { get; set; } = null!;

    public SceneObject m_Pad { get; set; } = null!;

    /// <summary>The control of the touch screen, where the hint is about a single one.</summary>
    public SceneObject? m_Touch { get; set; }

    /// <summary>The panel behind both hints. It is hidden if there is no hint.</summary>
    public Panel? m_Ground { get; set; }

    /// <summary>The texts for the key that places mines and other equipment.</summary>
    public List<Label> m_Place { get; } = [];

    /// <summary>The hints for changing between kinds of equipment.</summary>
    public List<SceneObject> m_Change { get; } = [];

    /// <summary>The hints for firing at a place by clicking on it.</summary>
    public List<SceneObject> m_FireThere { get; } = [];

    /// <summary>The hints for turning the turret, which are hidden for vehicles without one.</summary>
    public List<SceneObject> m_Turn { get; } = [];

    protected override void OnEnabled()
    {
        ExplainEquipment();
        // The touch screen shows its controls itself.
        m_Keyboard.Active = !KvSystemInfo.IsTouchSuported();
        m_Pad.Active = MyInputManager.Instance?.GetPhysicalDevices().Length > 0;
        m_Touch?.Active = KvSystemInfo.IsTouchSuported() && !m_Pad.Active;
        m_Ground?.Enabled = m_Keyboard.Active || m_Pad.Active;
    }

    private void ExplainEquipment()
    {
        if (ArtefactLibrary.Instance is not { } library || PlayerDataManager.Instance is not { } player)
            return;
        var carried = library.GetArtefactInSlot(player.GetSlotsInUse(player.SelectedTank));
        var hasOnlyMines = Array.TrueForAll(carried, static one => one.familyType == itemFamily.Mine);
        foreach (var text in m_Place)
            text.Phrase = Phrase.Of(hasOnlyMines ? "Controls.Mine" : "Controls.Equipment");
        foreach (var control in m_Change)
            control.Active = carried.Length > 1;
        // Firing by a click is an upgrade. The vehicle of the first training has none, because the player doesn't own it.
        var firesByClick = player.HaveUpgradeItemInTank(player.SelectedTank, GameConsts.k_INC_AutoFireN4);
        foreach (var control in m_FireThere)
            control.Active = firesByClick;
        var isGunFixed = TankLibrary.GetTankDataForId(player.SelectedTank) is { id.Length: > 0, turretSpeed: 0 };
        foreach (var control in m_Turn)
            control.Active = !isGunFixed;
    }
}
