namespace Ironvale.Engine.BehaviourTrees;

/// <summary>Whether a behaviour tree runs. A tree that has reached its end is inactive again.</summary>
public enum TreeStatus { Inactive, Running, Paused }
