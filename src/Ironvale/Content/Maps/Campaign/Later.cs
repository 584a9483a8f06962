using Ironvale.Engine.BehaviourTrees;
using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// Delays the units that a spawner creates in each attempt at the level. The spawner is another component of the same object, and
/// must be disabled, or the match would start it immediately. The units appear out of the player's sight and go to their posts.
/// If they belong to a stage of the level that counts destroyed enemies, they come earlier once no arrow marks a target any more.
/// </summary>
internal sealed class Later : Component, INetworkSpawn
{
    // Seconds until the units come when no arrow marks a target any more.
    private const float QuickSeconds = 2;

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
        if (left <= 0 || GameManager.Instance is not { state: GameState.Playing })
            return;
        if (MissionMark.s_List.Count == 0 && Object.GetInAncestors<ObjetiveArea>() is { objectives: [{ Count: not null }, ..] })
            left = MathF.Min(left, QuickSeconds);
        left -= Clock.FrameTime;
        if (left > 0)
            return;
        foreach (var (point, post) in points)
            point.Position = Entrance.Find(post);
        spawner!.Spawn();
    }

    private void Send(SceneObject who)
    {
        var (point, post) = points.MinBy(one => Vector3.Distance(one.Point.Position, who.Position));
        if (point.Position != post)
            who.Get<BehaviourTree>()?.Offer(Guard.Post, post);
    }
}
