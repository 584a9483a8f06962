using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Match.Objectives;

/// <summary>A behaviour tree's variable that holds one stage of a level.</summary>
public sealed class SharedObjetiveArea : Shared<ObjetiveArea>;
