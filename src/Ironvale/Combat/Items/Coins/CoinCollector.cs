using Ironvale.Combat.Vehicles;

namespace Ironvale.Combat.Items;

/// <summary>Takes the coins below it for its owner.</summary>
public sealed class CoinCollector : Component
{
    private IOwner m_owner = null!;

    static CoinCollector() => GameLoop.Resetting += static () => s_List.Clear();

    /// <summary>Those in use.</summary>
    public static List<CoinCollector> s_List { get; } = [];

    public SceneObject? owner => m_owner.owner;

    protected override void OnCreated() => m_owner = Object.Require<IOwner>();

    protected override void OnEnabled() => s_List.Add(this);

    protected override void OnDisabled() => s_List.Remove(this);
}
