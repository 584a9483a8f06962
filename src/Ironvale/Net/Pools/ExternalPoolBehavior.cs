using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Net;

/// <summary>Keeps behaviour trees for the next unit that thinks the same way. Every match scene places one.</summary>
public sealed class ExternalPoolBehavior : Singleton<ExternalPoolBehavior>
{
    private readonly Dictionary<string, ObjectPool<TreeInstance>> m_Behaviors = [];

    /// <summary>The trees that are made ahead.</summary>
    public List<BehaviorPool> m_Behavior { get; set; } = [];

    /// <summary>Begins a new pool for a tree, in place of the one that it may have.</summary>
    public ObjectPool<TreeInstance> addNewBehaviorInPool(TreeAsset asset, int size) =>
        m_Behaviors[asset.Name] = new ObjectPool<TreeInstance>(_ => asset.Instantiate(), static tree => tree.Restore(), size);

    public TreeInstance GetBehavior(TreeAsset asset) =>
        (m_Behaviors.GetValueOrDefault(asset.Name) ?? addNewBehaviorInPool(asset, 1)).GetObject();

    /// <summary>Takes a tree back, as fresh as it was. Ignores one that didn't come from here.</summary>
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
