using Ironvale.Engine.UI;

namespace Ironvale.Garage.Rewards;

/// <summary>Celebrates a new rank, or coins and items that came without one.</summary>
public sealed class UIPatentUpPanel : Component
{
    [NotAuthored] public int level { get; set; } = 1;

    [NotAuthored] public int coins { get; set; }

    [NotAuthored] public int countItem { get; set; }

    [NotAuthored] public Sprite? spriteItem { get; set; }
}
