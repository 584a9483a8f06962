namespace Ironvale.Engine.BehaviourTrees;

/// <summary>A task's state after a tick.</summary>
public enum TaskResult { Failure, Success, Running }
