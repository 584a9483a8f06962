using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Match.Objectives;

/// <summary>A behaviour tree's variable that holds one stage of a level, which is a part with objectives of its own.</summary>
public sealed class SharedObjetiveArea : Shared<ObjetiveArea>;
