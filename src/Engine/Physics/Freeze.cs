namespace Ironvale.Engine.Physics;

/// <summary>The motions that a body can't make by itself, along and about the world's axes.</summary>
[Flags]
public enum Freeze
{
    None = 0,
    MoveX = 1,
    MoveY = 2,
    MoveZ = 4,
    TurnX = 8,
    TurnY = 16,
    TurnZ = 32,
    Moves = MoveX | MoveY | MoveZ,
    Turns = TurnX | TurnY | TurnZ,
    All = Moves | Turns,
}
