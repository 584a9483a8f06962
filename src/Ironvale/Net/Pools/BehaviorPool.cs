using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Net;

/// <param name="m_Behavior">A behaviour tree that units of the scene run.</param>
/// <param name="m_Size">How many copies to make when the scene starts.</param>
public sealed record BehaviorPool(TreeAsset m_Behavior, int m_Size);
