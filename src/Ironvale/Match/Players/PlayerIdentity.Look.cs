using Ironvale.Combat.Rendering;
using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Hud;

namespace Ironvale.Match;

/// <summary>How the player's tank looks. Several changes in one frame are painted together.</summary>
public sealed partial class PlayerIdentity
{
    private const float k_NameScale = 0.6f;

    // The share of grey in the colours of other players' tanks, and the grey itself. It keeps those colours from being too
    // bright, or too dark to show the tanks' edges.
    private const float k_Dullness = 0.3f;
    private static readonly Color Steel = Color.FromRgb(0x8A8F94);

    private NameCanvas? m_displayName;
    private string? m_shownName;
    private LandVehicleRender? m_paintedModel;
    private Color m_lastPaint;
    private bool m_applyDecal;
    private bool m_isLeader;

    /// <summary>The template of the player's name above the tank; null shows no name.</summary>
    public Template? m_PrefabCavasName { get; set; }

    /// <summary>The flag of a player who leads the score table; part of the tank's model.</summary>
    public SceneObject? leaderFlag { get; set; }

    /// <summary>
    /// The name that this device shows for the player: the player's own name until another is set. Default names such as "Player"
    /// are translated.
    /// </summary>
    public string ShownName
    {
        get => m_shownName ?? Strings.NameOf(m_PlayerName);
        set
        {
            m_shownName = value;
            ShowName();
        }
    }

    /// <summary>The colour in which this device shows the player's tank and equipment.</summary>
    public Color Paint => PlayerPalette.Shown(GameManager.ColourAsSeen(m_Color));

    /// <summary>The ids of the tank's decals, with semicolons between.</summary>
    public string decal { get => m_Decal; set => m_Decal.Change(value); }

    /// <summary>The id of the tank's camouflage.</summary>
    public string skin { get => m_Skin; set => m_Skin.Change(value); }

    /// <summary>The tank's durability, from 0 (worn out) to 100.</summary>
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

    /// <summary>Whether the tank shows the badge of the player's rank.</summary>
    public bool showPatentDecal
    {
        get;
        set
        {
            field = value;
            m_applyDecal = true;
        }
    } = true;

    /// <summary>
    /// Shows or hides the player's name, and the flag if the player leads the score table. A fixed name that nothing uses.
    /// </summary>
    public void ActivateLeaderFlag(bool active)
    {
        if (leaderFlag.IsAlive())
            leaderFlag.Active = active && m_isLeader;
        if (m_displayName.IsAlive())
            m_displayName.m_NameText.Object.Active = active;
    }

    protected override void OnLateFrame()
    {
        if (tankManager?.m_LandVehicle?.render is not { } model)
            return;
        // The colour changes when this device learns on which side its own player is.
        var colour = Paint;
        // A new model of the vehicle has to be painted again.
        if (!m_applyDecal && m_paintedModel == model && m_lastPaint == colour)
            return;
        if (m_lastPaint != colour)
            ShowName();
        m_applyDecal = false;
        m_paintedModel = model;
        m_lastPaint = colour;
        var decals = showPatentDecal ? UpgradeLibrary.ConcatPatentDecal(m_Decal, m_patent) : m_Decal;
        tankManager.applyDecal(decals, m_Skin, m_Durability);
        var paint = IsLocalPlayer ? colour : Color.Lerp(colour, Steel, k_Dullness);
        foreach (var part in model.Object.GetAllInTree<MeshRenderer>(includeInactive: true))
            part.Paint = paint;
    }

    private void ShowName()
    {
        if (m_PlayerName.Value.Length == 0 || !GameLoop.IsWatched)
            return;
        if (!m_displayName.IsAlive())
            m_displayName = m_PrefabCavasName?.Make(Object).Require<NameCanvas>();
        if (m_displayName is null)
            return;
        m_displayName.Show(ShownName, Paint);
        m_displayName.m_NameText.Object.LocalScale = new Vector3(k_NameScale);
    }
}
