namespace Ironvale.Engine.Animation;

/// <summary>How much of a look each part takes on, from 0 to 1.</summary>
/// <param name="Weight">Of all of it.</param>
/// <param name="Body">How far the spine turns.</param>
/// <param name="Head">How far the head turns.</param>
/// <param name="Clamp">0 lets them turn all the way round, 0.5 by a quarter turn to each side, 1 not at all.</param>
public readonly record struct LookWeights(float Weight, float Body, float Head, float Clamp);
