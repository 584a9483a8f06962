using System.ComponentModel.DataAnnotations;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;

namespace Ironvale.Content.Weapons;

/// <summary>
/// What is seen and heard when something hits one kind of surface. Several weapons share the impacts of a name.
/// </summary>
/// <param name="Name">By which weapons call it.</param>
/// <param name="Surface">"defaultMat" is for all that have no entry of their own.</param>
/// <param name="Effect">A template.</param>
/// <param name="Sounds">They sound together.</param>
/// <param name="Volume">Of the sounds.</param>
/// <param name="Seconds">Until the effect, and what went off, are taken away; 0 leaves it to the effect.</param>
public sealed record ImpactEntry(
    [property: MinLength(1)] string Name, MaterialEfect Surface, string Effect, string[] Sounds,
    [property: Range(0, 1)] float Volume = 1, [property: Range(0, 30)] float Seconds = 0)
{
    private const string File = "Weapons/impacts.json";

    /// <summary>By their names, with the surfaces in the order of the file.</summary>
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
