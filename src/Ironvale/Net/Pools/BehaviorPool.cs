using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Net;

/// <param name="m_Behavior">A tree that the scene's units run.</param>
/// <param name="m_Size">How many of them to make ahead.</param>
public sealed record BehaviorPool(TreeAsset m_Behavior, int m_Size);
