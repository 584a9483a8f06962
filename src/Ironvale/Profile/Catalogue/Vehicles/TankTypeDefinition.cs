using Ironvale.Engine.Graphics;

namespace Ironvale.Profile.Catalogue;

/// <summary>A vehicle as it leaves the factory. Upgrades and wear make changed copies with <c>with</c>.</summary>
public sealed record TankTypeDefinition
{
    /// <summary>Empty for a vehicle that doesn't exist.</summary>
    public string id { get; init; } = "";

    /// <summary>Whether it is offered now.</summary>
    public bool enabled { get; init; }

    public bool bos { get; init; }

    /// <summary>The key of its name's text.</summary>
    public string name { get; init; } = "";

    /// <summary>The key of its description's text.</summary>
    public string description { get; init; } = "";

    /// <summary>Metres per second.</summary>
    public float speed { get; init; }

    /// <summary>Degrees per second.</summary>
    public float turnSpeed { get; init; }

    /// <summary>Degrees per second; 0 for a gun that points where the vehicle does.</summary>
    public float turretSpeed { get; init; }

    /// <summary>Percent of the damage that it doesn't take.</summary>
    public float armor { get; init; }

    public float health { get; init; }

    public float shieldLevel { get; init; }

    /// <summary>Kilograms.</summary>
    public float mass { get; init; }

    /// <summary>Whether it runs on tracks and can turn on the spot.</summary>
    public bool treadmills { get; init; }

    public TankTypeWeaponDefinition primaryWeapon { get; init; } = new();

    /// <summary>Equipment of which it carries more than others.</summary>
    public TankTypeAddOnWeapon[] addOnWeapons { get; init; } = [];

    /// <summary>Its render model.</summary>
    public Template? displayPrefab { get; init; }

    public Texture? previewTexture { get; init; }

    /// <summary>The networked vehicle.</summary>
    public Template? GameObjectPrefab { get; init; }

    /// <summary>Coins, now.</summary>
    public int cost { get; init; }

    /// <summary>The rank from which it is sold, now.</summary>
    public int minLevel { get; init; }

    /// <summary>How many pieces of equipment it carries.</summary>
    public int maxSlots { get; init; }

    public DebufferVehicle debufferVehicle { get; init; } = new();
}
