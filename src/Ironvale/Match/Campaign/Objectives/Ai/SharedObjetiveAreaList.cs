using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Match.Objectives;

/// <summary>A behaviour tree's variable that holds all stages of a level.</summary>
public sealed class SharedObjetiveAreaList : Shared<List<ObjetiveArea>>;
