using Ironvale.Combat.Damage;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.UI.Hud;

namespace Ironvale.Match.Objectives;

/// <summary>
/// Keeps a unit out of the fight until its stage of the level begins. Until then a shield surrounds the unit. The unit attacks
/// nothing, takes no damage, and can't be pushed away. A player who hits it reads what has to be done first.
/// </summary>
public sealed class StageShield : Component
{
    // Any value above 0 shows the shield. Shots don't lower it, since nothing damages a unit that waits for its stage.
    private const float k_Level = 100;

    // Seconds from one sign to the next. Without this pause, a gun that fires fast would show a sign for each shot.
    private const double k_SignPause = 2.5;

    // Metres between the places of the sign over the unit and below it. A tank that is nearer would be behind the upper one.
    private const float k_Room = 8;

    private SceneObject m_Stage = null!;
    private Action m_Begin = null!;
    private Template m_Sign = null!;
    private double m_ToldAt = double.NegativeInfinity;
    private FloatingSign? m_Shown;

    public static bool Covers(SceneObject unit) => unit.Get<StageShield>() is not null;

    /// <summary>Calls a function when the stage of a unit begins, and shields the unit until then.</summary>
    /// <param name="unit">The unit. It comes from a pool, so it may have a shield from an earlier attempt.</param>
    /// <param name="stage">The stage's object, or null for a unit that fights from the beginning.</param>
    /// <param name="sign">The sign that a player who hits the shield sees; it has a text and a note.</param>
    /// <param name="begin">Lets the unit fight.</param>
    public static void Hold(SceneObject unit, SceneObject? stage, Template sign, Action begin)
    {
        unit.Get<StageShield>()?.Destroy();
        if (stage is null)
        {
            begin();
            return;
        }
        unit.Require<HealthCustom>().shieldLevel = k_Level;
        unit.Add(new StageShield { m_Stage = stage, m_Sign = sign, m_Begin = begin });
    }

    protected override void OnCreated() => Object.Require<HealthCustom>().onSpared += TellWhy;

    protected override void OnDestroyed()
    {
        Object.Require<HealthCustom>().onSpared -= TellWhy;
        // The sign must not say that the unit is shielded when the player can already damage it.
        m_Shown.Alive()?.Object.Parent!.Destroy();
    }

    protected override void OnFrame()
    {
        // This is set in every frame, because the match enables vehicles some time after they are placed, and lets them move
        // then.
        Object.Require<Body>().IsKinematic = !m_Stage.ActiveInTree;
        Object.Get<NavigationAgent>()?.IsStopped = !m_Stage.ActiveInTree;
        if (!m_Stage.ActiveInTree)
            return;
        Object.Require<HealthCustom>().shieldLevel = 0;
        Destroy();
        m_Begin();
    }

    private void TellWhy(SceneObject by)
    {
        if (by.Get<PlayerIdentity>() is not { IsLocalPlayer: true } || !Clock.HasPassed(m_ToldAt, k_SignPause))
            return;
        m_ToldAt = Clock.GameTime;
        var task = AssingObjetiveArea.Current is { Task.Length: > 0 } stage
            ? Strings.GetValue("Stage.First", Strings.GetValue(stage.Task))
            : "";
        m_Shown = FloatingSign.Show(m_Sign, FindPlace(by), Strings.GetValue("Stage.Shielded"), task);
    }

    /// <summary>
    /// Returns the place of the sign: over the unit, or below it if the player's tank is there, which would seem to be the
    /// shielded one.
    /// </summary>
    private Vector3 FindPlace(SceneObject player)
    {
        var up = Camera.Main?.Object.Up ?? Vector3.UnitZ;
        var isAbove = Vector3.Dot(player.Position - Position, up) is > 0 and < k_Room;
        return isAbove ? Position - up * k_Room : Position;
    }
}
