using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Net;

/// <summary>
/// Pools behaviour trees, so that a new unit can take over the tree of an earlier one. Every match scene has one.
/// </summary>
public sealed class ExternalPoolBehavior : Singleton<ExternalPoolBehavior>
{
    private readonly Dictionary<string, ObjectPool<TreeInstance>> m_Behaviors = [];

    /// <summary>The trees of which copies are made when the scene starts, each with the number of copies.</summary>
    public List<BehaviorPool> m_Behavior { get; set; } = [];

    /// <summary>Creates a pool for a tree, and replaces the one that the tree has already.</summary>
    public ObjectPool<TreeInstance> addNewBehaviorInPool(TreeAsset asset, int size) =>
        m_Behaviors[asset.Name] = new ObjectPool<TreeInstance>(_ => asset.Instantiate(), static tree => tree.Restore(), size);

    public TreeInstance GetBehavior(TreeAsset asset) =>
        (m_Behaviors.GetValueOrDefault(asset.Name) ?? addNewBehaviorInPool(asset, 1)).GetObject();

    /// <summary>Takes a tree back and resets it. Ignores a tree that this pool didn't hand out.</summary>
    public void PutBehavior(TreeInstance tree) => m_Behaviors.GetValueOrDefault(tree.Asset.Name)?.PutObject(tree);

    public bool BehaviorIsPooled(TreeInstance tree) =>
        m_Behaviors.TryGetValue(tree.Asset.Name, out var pool) && pool.ObjectIsPooled(tree);

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!IsRegistered)
            return;
        foreach (var (asset, size) in m_Behavior)
            addNewBehaviorInPool(asset, size);
    }
}
