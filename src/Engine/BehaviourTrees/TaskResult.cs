namespace Ironvale.Engine.BehaviourTrees;

/// <summary>The state of a task in a behaviour tree after a tick.</summary>
public enum TaskResult { Failure, Success, Running }
