using Ironvale.Combat.Weapons;
using Ironvale.Engine.Animation;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Infantry;

/// <summary>The fixed properties of one kind of soldier, including its model.</summary>
public sealed record SoldierDefinition
{
    /// <summary>The definition of a soldier whose kind isn't chosen yet.</summary>
    public static readonly SoldierDefinition Empty = new();

    public string id { get; init; } = "";

    public bool enabled { get; init; } = true;

    /// <summary>Metres per second.</summary>
    public float speed { get; init; }

    public float health { get; init; }

    public float armor { get; init; }

    /// <summary>Whether the soldier may fight with bare hands.</summary>
    public bool bodyAttack { get; init; }

    /// <summary>Whether the soldier is a zombie, which also notices dead bodies.</summary>
    public bool zombie { get; init; }

    /// <summary>The health below which the soldier takes cover in a fight, if its behaviour tree has it do so.</summary>
    public float MinHealtToEvade { get; init; }

    /// <summary>
    /// The weapons from which the soldier gets one, unless the object that creates the soldier chooses the weapon.
    /// </summary>
    public IReadOnlyList<SoldierWeaponDefinition> Weapons { get; init; } = [];

    /// <summary>The template of the soldier's model.</summary>
    public Template? displayPrefab { get; init; }

    /// <summary>The names of the voices from which the soldier gets one.</summary>
    public IReadOnlyList<string> personality { get; init; } = [];

    /// <summary>The least number of coins that the soldier drops when it dies.</summary>
    public int ConsOnDeadMin { get; init; }

    public int ConsOnDeadMax { get; init; }

    /// <summary>The behaviour tree of the soldier, unless the object that creates the soldier sets another one.</summary>
    public TreeAsset? defaultBehavior { get; init; }

    /// <summary>The soldier's animations.</summary>
    public AnimationGraph? animator { get; init; }
}

/// <param name="id">A name for designers; the game doesn't read it.</param>
/// <param name="weapon">The weapon that the soldier carries.</param>
/// <param name="Weighting">How often the weapon is chosen, relative to the others.</param>
public sealed record SoldierWeaponDefinition(string id, Weapon weapon, int Weighting);
