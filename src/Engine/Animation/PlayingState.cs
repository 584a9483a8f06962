namespace Ironvale.Engine.Animation;

/// <summary>What a layer of an animator plays.</summary>
/// <param name="Name">The state's full name, such as "Movement.Idle".</param>
/// <param name="Length">The state's length in seconds.</param>
/// <param name="Played">How many times the state has been played through; 0.5 is the middle of the first time.</param>
public readonly record struct PlayingState(string Name, float Length, float Played);
