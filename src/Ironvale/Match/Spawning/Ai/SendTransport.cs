using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Physics;
using Ironvale.Infantry;

namespace Ironvale.Match;

/// <summary>
/// Succeeds when a side can get more soldiers: some are missing, the last ones came a while ago, and no unit is near the places
/// where they appear.
/// </summary>
public sealed class SendTransport : ConditionTask
{
    /// <summary>The least number of seconds before the first success, and from one success to the next.</summary>
    public Shared<float> MinTimeToEvalute = 2;

    public Shared<int> MaxSoldier = 0;
    public Shared<int> NumCurrentSoldier = 0;
    public Shared<SoldierType> SoldierType = Infantry.SoldierType.Military;

    /// <summary>A place where soldiers appear. Set this, <see cref="SpawPositions"/>, or both.</summary>
    public Shared<SceneObject>? SpawnPosition;
    public Shared<List<SceneObject>>? SpawPositions;

    /// <summary>Metres around the places in which no object of the layers in <see cref="LayerMaask"/> may be.</summary>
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
