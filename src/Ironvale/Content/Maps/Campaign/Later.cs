using Ironvale.Combat.Damage;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Match.Rules;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// Delays the units that a spawner creates in each attempt at the level. The spawner is another component of the same object, and
/// must be disabled, or the match would start it immediately. The units appear out of the player's sight and go to their posts.
/// The next units of a stage, a part of the level, come earlier if the player has nothing left to fight.
/// </summary>
internal sealed class Later : Component, INetworkSpawn
{
    /// <summary>
    /// Seconds until the next units come when the player has nothing left to fight, as at the beginning of a stage.
    /// </summary>
    public const float Pause = 1;

    private readonly List<(SceneObject Point, Vector3 Post)> points = [];
    private INetworkSpawn? spawner;
    private float left;

    /// <summary>
    /// The delay in seconds of play, from the beginning of the units' stage or, if they belong to no stage, of the level.
    /// </summary>
    public float Seconds { get; set; }

    public Signal<SceneObject> onSpawn => spawner!.onSpawn;

    public void Spawn() => left = Seconds;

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
        if (left <= 0 || GameManager.Instance is not { state: GameState.Playing, IsDecided: false } match)
            return;
        // While the clock of the level's goal stands, such as when the player has left a place that has to be held, nobody comes.
        if (match.rulesProcessor is SinglePlayerRulesProcessor { objectives: [TimedObjective { m_MustCountDown: false }, ..] })
            return;
        if (left > Pause && !IsEnemyLeft && IsNext)
            left = Pause;
        left -= Clock.FrameTime;
        if (left > 0)
            return;
        foreach (var (point, post) in points)
            point.Position = Entrance.Find(post);
        spawner!.Spawn();
    }

    private bool IsNext => Object.GetInAncestors<ObjetiveArea>() is { } stage
        && stage.Object.GetAllInTree<Later>().TrueForAll(other => other.left <= 0 || other.left >= left);

    /// <summary>Whether an arrow marks a target, or a hostile vehicle is left anywhere.</summary>
    private static bool IsEnemyLeft => MissionMark.s_List.Count > 0 || (GameManager.OwnTank is { m_Instance: var own }
        && GameManager.s_Vehicles.Exists(vehicle => vehicle.ActiveInTree && vehicle.Get<IHealth>()?.IsDeath() == false
            && GameManager.AreEnemies(own, vehicle)));

    private void Send(SceneObject who)
    {
        var (point, post) = points.MinBy(one => Vector3.Distance(one.Point.Position, who.Position));
        if (point.Position != post)
            who.Get<BehaviourTree>()?.Offer(Guard.Post, post);
    }
}
