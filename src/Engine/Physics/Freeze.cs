namespace Ironvale.Engine.Physics;

/// <summary>
/// The axes of the world along which physics doesn't move a body, and those about which physics doesn't turn it.
/// </summary>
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
