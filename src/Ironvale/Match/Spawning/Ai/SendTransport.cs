using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Physics;
using Ironvale.Infantry;

namespace Ironvale.Match;

/// <summary>
/// Whether a side may get more soldiers now: some are missing, the last ones came a while ago, and nobody stands where they
/// appear.
/// </summary>
public sealed class SendTransport : ConditionTask
{
    /// <summary>Seconds between two waves.</summary>
    public Shared<float> MinTimeToEvalute = 2;

    public Shared<int> MaxSoldier = 0;
    public Shared<int> NumCurrentSoldier = 0;
    public Shared<SoldierType> SoldierType = Infantry.SoldierType.Military;

    /// <summary>Where they appear; one of the two is enough.</summary>
    public Shared<SceneObject>? SpawnPosition;
    public Shared<List<SceneObject>>? SpawPositions;

    /// <summary>Metres around these places in which nobody of <see cref="LayerMaask"/> may be.</summary>
    public Shared<float> SoldierViewDistance = 0;
    public Shared<int> LayerMaask = 0;

    private readonly List<Collider> m_results = [];
    private double m_timeLastSendHeli;

    protected override void OnWake() => m_timeLastSendHeli = Clock.GameTime;

    protected override TaskResult OnTick()
    {
        var places = SpawPositions?.Value ?? [];
        var place = SpawnPosition?.Value.Alive();
        if (MaxSoldier.Value <= NumCurrentSoldier.Value || Clock.GameTime - m_timeLastSendHeli < MinTimeToEvalute.Value
            || (place is null && places.Count == 0) || places.Exists(IsWatched) || (place is not null && IsWatched(place)))
            return TaskResult.Failure;
        m_timeLastSendHeli = Clock.GameTime;
        return TaskResult.Success;
    }

    private bool IsWatched(SceneObject place)
    {
        Probe.Overlap(place.Position, SoldierViewDistance.Value, LayerMaask.Value, m_results);
        return m_results.Count > 0;
    }
}
