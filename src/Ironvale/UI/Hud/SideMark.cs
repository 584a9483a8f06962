using Ironvale.Combat.Damage;
using Ironvale.Combat.Mines;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Infantry;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>
/// Shows whose side a unit or mine is on while it lives: an outline around it is white for what belongs to this device's player,
/// blue for friends and red for enemies, whose health bars are red too. The player's tank also has a sign on the ground, so that
/// it can be recognised whatever its colour and the ground are.
/// </summary>
public sealed class SideMark : Component
{
    /// <summary>The line around small units, which a wider one would cover.</summary>
    public const float k_Thin = 1.6f;

    private const float k_friendlyTank = 1.2f;

    // The greatest distance in metres between a soldier who mans a gun and the place for one.
    private const float k_atGun = 0.6f;

    /// <summary>The colour of enemies.</summary>
    public static readonly Color Enemy = Color.FromRgb(0xFF4A30);

    /// <summary>The colour of the player's friends.</summary>
    public static readonly Color Friend = Color.FromRgb(0x9CCBFF);

    private PlayerIdentity? m_player;
    private HealthCustom? m_health;
    private MineActivation? m_mine;
    private UIHealthBar? m_bar;
    private ModelOutline m_outline = null!;

    /// <summary>The outline's width, in pixels of a picture that is 720 pixels high. Friendly tanks have a thinner one.</summary>
    public float m_Width { get; set; } = 2.5f;

    /// <summary>The sign below the player's own tank; null for other units.</summary>
    public GroundMark? m_OwnSign { get; set; }

    /// <summary>The side that a level has chosen for this unit until it is removed. With none, the rules of the match decide.</summary>
    public Side Given { get; set; }

    /// <summary>
    /// The colour of the outline while this unit matters to the player, for example because it destroyed the player's tank. A
    /// destroyed unit then has an outline too. Null for the usual colour.
    /// </summary>
    public Color? Highlight { get; set; }

    /// <summary>Returns whose side a unit, or something that belongs to one, is on.</summary>
    /// <param name="unit">The unit. It doesn't matter whether it is alive.</param>
    /// <param name="player">The tank of the player who looks at it; null for none.</param>
    public static Side Of(SceneObject unit, SceneObject? player)
    {
        if (player is null || FindFighter(unit) is not { } fighter)
            return Side.None;
        return fighter.Get<PlayerIdentity>() is { IsLocalPlayer: true } ? Side.Own
            : GameManager.AreOpponents(player, fighter) ? Side.Enemy
            : Side.Friend;
    }

    protected override void OnCreated()
    {
        m_player = Object.Get<PlayerIdentity>();
        m_health = Object.Get<HealthCustom>();
        m_mine = Object.Get<MineActivation>();
        m_outline = Object.Get<ModelOutline>() ?? Object.Add(new ModelOutline { Enabled = false });
        if (m_player is not null)
            m_outline.Attached = Object.Require<Shooting>().MountedShells;
    }

    protected override void OnFirstFrame() => m_bar = Object.GetInTree<UIHealthBar>(includeInactive: true);

    protected override void OnLateFrame()
    {
        var lives = m_health?.IsDeath() != true && m_mine?.m_Explosion.exploded != true;
        var side = Given != Side.None ? Given : Of(Object, GameManager.OwnTank?.m_Instance);
        var isOwnTank = m_player is { IsLocalPlayer: true };
        m_OwnSign?.Enabled = isOwnTank && lives;
        m_bar?.Side = side;
        m_outline.Enabled = Highlight is not null || (lives && side != Side.None);
        m_outline.Colour = Highlight ?? ColourOf(side);
        m_outline.Width = m_player is not null && side == Side.Friend ? k_friendlyTank : m_Width;
        m_outline.IsSolidWhenHidden = isOwnTank;
        m_outline.Shade = isOwnTank ? m_player!.m_Color.Value : Color.Lerp(m_outline.Colour, Color.Black, 0.3f);
    }

    // The unit may return from its pool on another side.
    protected override void OnDisabled()
    {
        Given = Side.None;
        m_outline.Enabled = false;
        m_bar.Alive()?.Side = Side.None;
    }

    private static Color ColourOf(Side side) => side switch
    {
        Side.Enemy => Enemy,
        Side.Friend => Friend,
        _ => Color.White,
    };

    /// <summary>
    /// Returns whose side counts: the owner, the soldier at a gun without an owner, or the unit itself. Null for revellers, who
    /// have no weapons, and for a gun that nobody mans.
    /// </summary>
    private static SceneObject? FindFighter(SceneObject unit)
    {
        if ((unit.Get<IOwner>()?.owner ?? unit.Get<MineActivation>()?.m_Explosion.owner).Alive() is { } owner)
            return owner;
        if (unit.Get<Soldier>() is { } soldier)
            return soldier.soldierDefinition.Weapons is [{ weapon: not Weapon.none }, ..] ? unit : null;
        return unit.Get<mg_stand>() is { } stand ? FindGunner(stand) : unit;
    }

    /// <summary>Finds the soldier who mans a gun. Only the server knows that soldier; a client searches at the gun.</summary>
    private static SceneObject? FindGunner(mg_stand stand)
    {
        if (stand.AttachedSoldier is { } known)
            return known.Object;
        if (NetServer.IsActive)
            return null;
        foreach (var soldier in Soldier.s_Soldiers)
        {
            if (soldier.Object.ActiveInTree && !soldier.health.IsDeath()
                && Vector3.Distance(soldier.Position, stand.firePosition.Position) < k_atGun)
                return soldier.Object;
        }
        return null;
    }
}
