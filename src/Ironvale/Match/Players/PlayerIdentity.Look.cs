using Ironvale.Combat.Rendering;
using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Hud;

namespace Ironvale.Match;

/// <summary>What others see of the player. Changes of one frame are painted together.</summary>
public sealed partial class PlayerIdentity
{
    private const float k_NameScale = 0.6f;

    // Vehicles have their player's colour, but none so bright that it hurts or so dark that its edges are lost.
    private const float k_Dullness = 0.3f;
    private static readonly Color Steel = Color.FromRgb(0x8A8F94);

    private NameCanvas? m_displayName;
    private LandVehicleRender? m_paintedModel;
    private bool m_applyDecal;
    private bool m_isLeader;

    /// <summary>Carries the player's name above the tank; null to show none.</summary>
    public Template? m_PrefabCavasName { get; set; }

    /// <summary>The flag that marks a leader; the tank's look brings it.</summary>
    public SceneObject? leaderFlag { get; set; }

    /// <summary>The player's colour on all that is his.</summary>
    public Color Paint => PlayerPalette.Shown(m_Color);

    /// <summary>Ids of the decals, with semicolons between.</summary>
    public string decal { get => m_Decal; set => m_Decal.Change(value); }

    /// <summary>Id of the camouflage.</summary>
    public string skin { get => m_Skin; set => m_Skin.Change(value); }

    /// <summary>From 0, worn out, to 100.</summary>
    public byte durability { get => m_Durability; set => m_Durability.Change(value); }

    /// <summary>The player's rank, from 1 on.</summary>
    public byte patent
    {
        get => m_patent;
        set
        {
            m_patent.Value = value;
            m_applyDecal = true;
        }
    }

    /// <summary>Whether the tank bears the badge of the rank.</summary>
    public bool showPatentDecal
    {
        get;
        set
        {
            field = value;
            m_applyDecal = true;
        }
    } = true;

    /// <summary>Shows the flag, if this player leads, and the name.</summary>
    public void ActivateLeaderFlag(bool active)
    {
        if (leaderFlag.IsAlive())
            leaderFlag.Active = active && m_isLeader;
        if (m_displayName.IsAlive())
            m_displayName.m_NameText.Object.Active = active;
    }

    protected override void OnLateFrame()
    {
        // The vehicle may have got another model, which looks as it was made.
        if (tankManager?.m_LandVehicle?.render is not { } model || (!m_applyDecal && m_paintedModel == model))
            return;
        m_applyDecal = false;
        m_paintedModel = model;
        var decals = showPatentDecal ? UpgradeLibrary.ConcatPatentDecal(m_Decal, m_patent) : m_Decal;
        tankManager.applyDecal(decals, m_Skin, m_Durability);
        var paint = IsLocalPlayer ? Paint : Color.Lerp(Paint, Steel, k_Dullness);
        foreach (var part in model.Object.GetAllInTree<MeshRenderer>(includeInactive: true))
            part.Paint = paint;
    }

    private void ShowName()
    {
        if (m_PlayerName.Value.Length == 0 || KvSystemInfo.IsGameServer())
            return;
        if (!m_displayName.IsAlive())
            m_displayName = m_PrefabCavasName?.Original.Copy(Object).Require<NameCanvas>();
        if (m_displayName is null)
            return;
        m_displayName.Show(m_PlayerName, Paint);
        m_displayName.m_NameText.Object.LocalScale = new Vector3(k_NameScale);
    }
}
