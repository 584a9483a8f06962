using System.ComponentModel.DataAnnotations;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;

namespace Ironvale.Content.Weapons;

/// <summary>
/// The effect and the sounds of a hit on one kind of surface. Weapons that name the same impact share its entries.
/// </summary>
/// <param name="Name">The name by which weapons refer to the impact.</param>
/// <param name="Surface">The surface. "defaultMat" stands for all surfaces without an entry of their own.</param>
/// <param name="Effect">The name of the effect's template.</param>
/// <param name="Sounds">The names of the sounds, which play together.</param>
/// <param name="Volume">The volume of the sounds.</param>
/// <param name="Seconds">
/// Seconds until the effect and the projectile are removed. With 0, the effect stays for its own duration and the projectile for
/// three seconds.
/// </param>
public sealed record ImpactEntry(
    [property: MinLength(1)] string Name, MaterialEfect Surface, string Effect, string[] Sounds,
    [property: Range(0, 1)] float Volume = 1, [property: Range(0, 30)] float Seconds = 0)
{
    private const string File = "Weapons/impacts.json";

    /// <summary>Reads all entries, grouped by name. The surfaces keep the order of the file.</summary>
    public static ILookup<string, WeaponEfects> ReadAll() =>
        ContentFile.ReadList<ImpactEntry>(File).ToLookup(static entry => entry.Name, static entry => entry.Make());

    private WeaponEfects Make() => new()
    {
        m_Material = Surface,
        m_PrefabEfect = GameTemplates.Require(File, Name, Effect),
        m_ImpactClipEfects = [.. Sounds.Select(sound => new Clipfects(GameSounds.Require(File, Name, sound), false, Volume))],
        m_TimeEfect = Seconds,
    };
}
