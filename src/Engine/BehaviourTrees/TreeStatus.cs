namespace Ironvale.Engine.BehaviourTrees;

/// <summary>What a tree is doing. One that has come to its end is inactive again.</summary>
public enum TreeStatus { Inactive, Running, Paused }
