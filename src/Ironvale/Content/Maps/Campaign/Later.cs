using Ironvale.Combat.Damage;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// Delays the units that a spawner creates in each attempt at the level. The spawner is another component of the same object, and
/// must be disabled, or the match would start it immediately. The units appear out of the player's sight and go to their posts.
/// If they belong to a stage of the level that counts destroyed enemies, the next of them come earlier once no arrow marks a
/// target any more. If the stage lasts for a certain time, they come as soon as no hostile vehicle is left.
/// </summary>
internal sealed class Later : Component, INetworkSpawn
{
    // Seconds without an arrow at a target after which the next units come. Some pass when a stage begins, too, before its first
    // target has its arrow.
    private const float QuickSeconds = 2;

    private readonly List<(SceneObject Point, Vector3 Post)> points = [];
    private INetworkSpawn? spawner;
    private float left;
    private float idle;

    /// <summary>
    /// The delay in seconds of play, from the beginning of the units' stage or, if they belong to no stage, of the level.
    /// </summary>
    public float Seconds { get; set; }

    public Signal<SceneObject> onSpawn => spawner!.onSpawn;

    public void Spawn()
    {
        left = Seconds;
        idle = 0;
    }

    public void unSpawn()
    {
        left = 0;
        spawner!.unSpawn();
    }

    protected override void OnCreated()
    {
        spawner = Object.GetAll<INetworkSpawn>().First(one => one != this);
        spawner.onSpawn.Add(Send);
        foreach (var point in Object.Children.DefaultIfEmpty(Object))
            points.Add((point, point.Position));
    }

    protected override void OnEnabled()
    {
        GameManager.s_NetworkSpawnInChield.Add(this);
        if (GameManager.Instance is { spawner: true })
            Spawn();
    }

    protected override void OnDisabled() => GameManager.s_NetworkSpawnInChield.Remove(this);

    protected override void OnFrame()
    {
        if (left <= 0 || GameManager.Instance is not { state: GameState.Playing, IsDecided: false })
            return;
        idle = MissionMark.s_List.Count == 0 ? idle + Clock.FrameTime : 0;
        // While the player is away from a place that the level asks to hold, the level's clock stands too.
        if (HeldPlace.Instance is null || HeldPlace.IsHeld)
            left -= Clock.FrameTime;
        if (left > 0 && !ComesEarly())
            return;
        left = 0;
        foreach (var (point, post) in points)
            point.Position = Entrance.Find(post);
        spawner!.Spawn();
    }

    private bool ComesEarly() => Object.GetInAncestors<ObjetiveArea>() is { objectives: [var task, ..] } stage
        && (task is TimedSuccess ? !IsVehicleLeft() : task.Count is not null && idle >= QuickSeconds)
        && stage.Object.GetAllInTree<Later>().TrueForAll(other => other.left <= 0 || other.left >= left);

    /// <summary>Whether any hostile vehicle is left, wherever it is.</summary>
    private static bool IsVehicleLeft() => GameManager.OwnTank is { m_Instance: var own }
        && GameManager.s_Vehicles.Exists(vehicle => vehicle.ActiveInTree && vehicle.Get<IHealth>()?.IsDeath() == false
            && GameManager.AreEnemies(own, vehicle));

    private void Send(SceneObject who)
    {
        var (point, post) = points.MinBy(one => Vector3.Distance(one.Point.Position, who.Position));
        if (point.Position != post)
            who.Get<BehaviourTree>()?.Offer(Guard.Post, post);
    }
}
