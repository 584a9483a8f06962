namespace Ironvale.Engine.Animation;

/// <summary>What a layer of an animator does at the moment.</summary>
/// <param name="Name">With the layer's, such as "Movement.Idle".</param>
/// <param name="Length">Seconds that one pass takes.</param>
/// <param name="Played">How often it has been played through, so 0.5 is its middle.</param>
public readonly record struct PlayingState(string Name, float Length, float Played);
