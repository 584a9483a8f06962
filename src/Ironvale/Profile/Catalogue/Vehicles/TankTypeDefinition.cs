using Ironvale.Engine.Graphics;

namespace Ironvale.Profile.Catalogue;

/// <summary>
/// The values of a vehicle without upgrades and without the wear that lowers them. Code that applies upgrades or wear makes a
/// changed copy with <c>with</c>.
/// </summary>
public sealed record TankTypeDefinition
{
    /// <summary>The vehicle's id; empty in the definition that stands for an unknown vehicle.</summary>
    public string id { get; init; } = "";

    /// <summary>Whether the garage has the vehicle for sale. The remote settings can change that.</summary>
    public bool enabled { get; init; }

    public bool bos { get; init; }

    /// <summary>The key of the vehicle's name in the texts.</summary>
    public string name { get; init; } = "";

    /// <summary>The key of the vehicle's description in the texts.</summary>
    public string description { get; init; } = "";

    /// <summary>The top speed in metres per second.</summary>
    public float speed { get; init; }

    /// <summary>How fast the vehicle turns, in degrees per second.</summary>
    public float turnSpeed { get; init; }

    /// <summary>How fast the turret turns, in degrees per second; 0 if the gun is fixed to the vehicle.</summary>
    public float turretSpeed { get; init; }

    /// <summary>The percentage of damage that the armour absorbs.</summary>
    public float armor { get; init; }

    public float health { get; init; }

    public float shieldLevel { get; init; }

    /// <summary>The mass in kilograms.</summary>
    public float mass { get; init; }

    /// <summary>Whether the vehicle runs on tracks instead of wheels.</summary>
    public bool treadmills { get; init; }

    public TankTypeWeaponDefinition primaryWeapon { get; init; } = new();

    /// <summary>The kinds of equipment of which this vehicle carries more than others.</summary>
    public TankTypeAddOnWeapon[] addOnWeapons { get; init; } = [];

    /// <summary>The vehicle's render model.</summary>
    public Template? displayPrefab { get; init; }

    public Texture? previewTexture { get; init; }

    /// <summary>The template of the networked vehicle in a match.</summary>
    public Template? GameObjectPrefab { get; init; }

    /// <summary>The price in coins. The remote settings can change it.</summary>
    public int cost { get; init; }

    /// <summary>The rank from which the vehicle is sold. The remote settings can change it.</summary>
    public int minLevel { get; init; }

    /// <summary>The number of equipment slots. All mines of one kind share a slot.</summary>
    public int maxSlots { get; init; }

    public DebufferVehicle debufferVehicle { get; init; } = new();
}
