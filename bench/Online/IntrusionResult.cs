namespace Ironvale.Bench.Online;

/// <summary>The result of one attempt to get through a wall or into it.</summary>
/// <param name="Wall">The wall.</param>
/// <param name="Way">How the client tried it.</param>
/// <param name="Where">The wall and the places before and behind it.</param>
/// <param name="IsThrough">Whether the vehicle got behind the wall sooner than it can have driven there.</param>
/// <param name="IsInside">Whether the vehicle was inside something solid.</param>
/// <param name="IsBlamed">Whether the server recorded an error of the client.</param>
internal sealed record IntrusionResult(Wall Wall, string Way, string Where, bool IsThrough, bool IsInside, bool IsBlamed);
