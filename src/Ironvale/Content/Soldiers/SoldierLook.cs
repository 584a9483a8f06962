using Ironvale.Engine.Animation;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Soldiers;

/// <summary>
/// The look of one kind of soldier: clothes, equipment, and the colours of the limbs, whose shapes are the same for all soldiers.
/// </summary>
internal sealed record SoldierLook
{
    public int Skin { get; init; } = Tones.Fair;

    /// <summary>The colour of the trunk, and of the sleeves unless they have their own.</summary>
    public required int Coat { get; init; }

    /// <summary>The colour of the sleeves, if it isn't that of the coat.</summary>
    public int? Sleeves { get; init; }

    /// <summary>Whether the forearms are bare.</summary>
    public bool HasShortSleeves { get; init; }

    public int? Gloves { get; init; }

    public required int Trousers { get; init; }

    public int Boots { get; init; } = 0x2E2B2C;

    /// <summary>Adds the hat, the hair and the face to the bare head.</summary>
    public required Action<MeshBuilder> Head { get; init; }

    /// <summary>Adds what the soldier wears over the coat.</summary>
    public Action<MeshBuilder>? Chest { get; init; }

    /// <summary>The soldier's animations.</summary>
    public AnimationGraph Moves { get; init; } = SoldierMoves.Soldier;

    /// <summary>
    /// Adds a thing that the soldier carries in the left hand. Its coordinates begin at the wrist; while the arm hangs down, y
    /// points up and z forward.
    /// </summary>
    public Action<MeshBuilder>? LeftHand { get; init; }
}

/// <summary>Colours of skin.</summary>
internal static class Tones
{
    public const int Pale = 0xF2C9A4;
    public const int Fair = 0xE3AE84;
    public const int Tan = 0xC98F62;
    public const int Brown = 0x9A6640;
    public const int Dark = 0x6E4630;
}
