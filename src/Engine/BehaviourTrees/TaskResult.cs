namespace Ironvale.Engine.BehaviourTrees;

/// <summary>What a task answers to a tick.</summary>
public enum TaskResult { Failure, Success, Running }
