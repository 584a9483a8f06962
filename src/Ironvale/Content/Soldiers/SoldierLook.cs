using Ironvale.Engine.Animation;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Soldiers;

/// <summary>What tells one soldier from another: colours for the limbs that all share, and what he wears.</summary>
internal sealed record SoldierLook
{
    public int Skin { get; init; } = Tones.Fair;

    /// <summary>Of the trunk and the sleeves.</summary>
    public required int Coat { get; init; }

    /// <summary>Of the sleeves, where they differ.</summary>
    public int? Sleeves { get; init; }

    /// <summary>Forearms are bare.</summary>
    public bool HasShortSleeves { get; init; }

    public int? Gloves { get; init; }

    public required int Trousers { get; init; }

    public int Boots { get; init; } = 0x2E2B2C;

    /// <summary>Hat, hair and face, from the neck up; the bare head is there already.</summary>
    public required Action<MeshBuilder> Head { get; init; }

    /// <summary>What he wears over his coat, from the waist up.</summary>
    public Action<MeshBuilder>? Chest { get; init; }

    /// <summary>How he moves.</summary>
    public AnimationGraph Moves { get; init; } = SoldierMoves.Soldier;

    /// <summary>What he carries in his left hand, seen from the wrist of an arm that hangs down.</summary>
    public Action<MeshBuilder>? LeftHand { get; init; }
}

/// <summary>Skins.</summary>
internal static class Tones
{
    public const int Pale = 0xF2C9A4;
    public const int Fair = 0xE3AE84;
    public const int Tan = 0xC98F62;
    public const int Brown = 0x9A6640;
    public const int Dark = 0x6E4630;
}
