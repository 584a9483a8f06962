using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Infantry.Ai;

/// <summary>A behaviour tree's variable that holds a kind of soldier.</summary>
public sealed class SharedSoldierType : Shared<SoldierType>;
