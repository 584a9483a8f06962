using Ironvale.Combat.Vehicles;
using Ironvale.Match;

namespace Ironvale.Combat.Items;

/// <summary>Takes the coins below it for its owner, or on a vehicle for that one.</summary>
public sealed class CoinCollector : Component
{
    private IOwner? m_owner;

    static CoinCollector() => GameLoop.Resetting += static () => s_List.Clear();

    /// <summary>Those in use.</summary>
    public static List<CoinCollector> s_List { get; } = [];

    public SceneObject? owner => m_owner is null ? Object : m_owner.owner;

    protected override void OnCreated() => m_owner = Object.Get<PlayerIdentity>() is null ? Object.Require<IOwner>() : null;

    protected override void OnEnabled() => s_List.Add(this);

    protected override void OnDisabled() => s_List.Remove(this);
}
