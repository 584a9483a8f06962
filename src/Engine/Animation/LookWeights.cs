namespace Ironvale.Engine.Animation;

/// <summary>How far each part of the body turns in <see cref="Animator.LookAt"/>, from 0 to 1.</summary>
/// <param name="Weight">Scales the turn of both parts.</param>
/// <param name="Body">The spine's share of the turn.</param>
/// <param name="Head">The head's share of the turn.</param>
/// <param name="Clamp">Limits the turn: 0 allows a half turn to each side, 0.5 a quarter turn, 1 none.</param>
public readonly record struct LookWeights(float Weight, float Body, float Head, float Clamp);
