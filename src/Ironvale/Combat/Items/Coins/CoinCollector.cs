using Ironvale.Combat.Vehicles;
using Ironvale.Match;

namespace Ironvale.Combat.Items;

/// <summary>Collects coins: on a drone for the drone's owner, on a vehicle for the vehicle itself.</summary>
public sealed class CoinCollector : Component
{
    private IOwner? m_owner;

    static CoinCollector() => GameLoop.Resetting += static () => s_List.Clear();

    /// <summary>All active collectors.</summary>
    public static List<CoinCollector> s_List { get; } = [];

    public SceneObject? owner => m_owner is null ? Object : m_owner.owner;

    protected override void OnCreated() => m_owner = Object.Get<PlayerIdentity>() is null ? Object.Require<IOwner>() : null;

    protected override void OnEnabled() => s_List.Add(this);

    protected override void OnDisabled() => s_List.Remove(this);
}
