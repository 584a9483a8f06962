using System.Numerics;
using Ironvale.Combat.Damage;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Objects;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Match.Rules;

namespace Ironvale.Bench.Matches;

/// <summary>A scripted player who plays matches with a gamepad.</summary>
internal abstract class PadPlayer
{
    private static readonly InputDevice Pad = new("Pad");

    private readonly NavigationPath path = new();

    protected bool Pulls { get; private set; }

    protected double PulledAt { get; private set; }

    /// <summary>Plays one frame of a match.</summary>
    public void Play()
    {
        if (!Pad.IsAttached)
            InputFeed.Attach(Pad);
        if (GameManager.s_Tanks.Find(static tank => tank.m_PlayerIdentity is { IsLocalPlayer: true }) is { IsAlive: true } own)
            Play(own);
        else
            Rest();
    }

    /// <summary>Releases the sticks and the trigger.</summary>
    public void Rest()
    {
        Push(PadStick.Left, default);
        Push(PadStick.Right, default);
        Pull(false);
    }

    protected abstract void Play(TankManager own);

    /// <summary>
    /// Returns the living enemies of a tank, the nearest first: other tanks, and units that count as targets of a campaign level.
    /// </summary>
    internal static IEnumerable<SceneObject> Enemies(TankManager own) => Scenes.FindAll<HealthCustom>()
        .Where(one => !one.IsDeath() && (one.Object.Get<PlayerIdentity>() is not null || one.Object.Get<Npc>() is not null)
            && GameManager.AreEnemies(one.Object, own.m_Instance))
        .Select(static one => one.Object)
        .OrderBy(one => Vector3.DistanceSquared(one.Position, own.m_Instance.Position));

    /// <summary>
    /// Returns the place to which the arrows of a campaign level lead and, once the player is there, the goal itself. Null if there
    /// is no goal.
    /// </summary>
    protected static Vector3? Mission => MissionMark.Approach is not { Goal: { } goal } way ? null
        : way.Length > 3 ? way.Corners[^1] : goal.Position;

    /// <summary>
    /// Returns the place that a campaign level asks the player to hold, if the level's countdown stands still because the player
    /// isn't there.
    /// </summary>
    protected static Vector3? LeftPost() =>
        GameManager.Instance?.rulesProcessor is SinglePlayerRulesProcessor { objectives: [TimedObjective { m_MustCountDown: false }, ..] }
            ? MissionMark.s_List.Find(static mark => mark.Targets.Count == 0)?.Position
            : null;

    protected void Drive(Vector3 from, Vector3 to)
    {
        path.Clear();
        NavigationMesh.Current.FindPath(from, to, path, radius: 2);
        var next = path.Corners.FirstOrDefault(corner => Vector3.Distance(corner, from) > 2.5f, to);
        Push(PadStick.Left, next - from);
    }

    protected void Pull(bool pull)
    {
        if (pull == Pulls)
            return;
        Pulls = pull;
        PulledAt = Clock.GameTime;
        InputFeed.Set(Pad, PadControl.RightTrigger, pull ? 1 : 0);
    }

    /// <summary>Pushes a stick in the direction on the screen that corresponds to a direction in the world.</summary>
    protected static void Push(PadStick stick, Vector3 way)
    {
        var yaw = Camera.Main is { } camera ? Rotations.ToEuler(camera.Rotation).Y : 0;
        way = Vector3.Transform(way with { Y = 0 }, Rotations.FromEuler(0, -yaw, 0));
        InputFeed.Push(Pad, stick, way == Vector3.Zero ? default : Vector2.Normalize(new Vector2(way.X, way.Z)));
    }
}
