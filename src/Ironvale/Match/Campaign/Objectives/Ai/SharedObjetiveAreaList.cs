using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Match.Objectives;

/// <summary>
/// A behaviour tree's variable that holds all stages of a campaign level, the parts that the player plays one after the other.
/// </summary>
public sealed class SharedObjetiveAreaList : Shared<List<ObjetiveArea>>;
