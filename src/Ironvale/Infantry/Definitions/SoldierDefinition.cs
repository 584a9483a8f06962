using Ironvale.Combat.Weapons;
using Ironvale.Engine.Animation;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Infantry;

/// <summary>All that is fixed about one look of a soldier.</summary>
public sealed record SoldierDefinition
{
    /// <summary>Of a soldier who hasn't been given any.</summary>
    public static readonly SoldierDefinition Empty = new();

    public string id { get; init; } = "";

    public bool enabled { get; init; } = true;

    /// <summary>Metres per second.</summary>
    public float speed { get; init; }

    public float health { get; init; }

    public float armor { get; init; }

    /// <summary>He may fight with his hands.</summary>
    public bool bodyAttack { get; init; }

    /// <summary>He cares for the dead too.</summary>
    public bool zombie { get; init; }

    /// <summary>With less health he looks after himself first.</summary>
    public float MinHealtToEvade { get; init; }

    /// <summary>What he may carry.</summary>
    public IReadOnlyList<SoldierWeaponDefinition> Weapons { get; init; } = [];

    /// <summary>The render model.</summary>
    public Template? displayPrefab { get; init; }

    /// <summary>The names of the voices that he may have.</summary>
    public IReadOnlyList<string> personality { get; init; } = [];

    /// <summary>Coins that he drops at his death, at least.</summary>
    public int ConsOnDeadMin { get; init; }

    public int ConsOnDeadMax { get; init; }

    /// <summary>His mind, unless whoever places him gives him another.</summary>
    public TreeAsset? defaultBehavior { get; init; }

    /// <summary>How he moves.</summary>
    public AnimationGraph? animator { get; init; }
}

/// <param name="id">For people.</param>
/// <param name="weapon">What he carries.</param>
/// <param name="Weighting">How often, compared with the others.</param>
public sealed record SoldierWeaponDefinition(string id, Weapon weapon, int Weighting);
