using Ironvale.Combat.Vehicles;
using Ironvale.UI.Hud;

namespace Ironvale.Combat.Items;

/// <summary>Sets the owner of a <see cref="RadarSystem"/> or a <see cref="SatelliteSystem"/>.</summary>
public abstract class OwnerDetector<T> : Component, IOwner where T : DetectorSystem
{
    public T m_radarSystem { get; set; } = null!;

    public SceneObject? owner => m_radarSystem.player;

    public void SetLeader(SceneObject? leader) => m_radarSystem.player = leader;
}

public sealed class OwnerRadar : OwnerDetector<RadarSystem>;

public sealed class OwnerSatellite : OwnerDetector<SatelliteSystem>;
