using System.ComponentModel.DataAnnotations;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Sounds.Voices;
using Ironvale.Content.Trees;
using Ironvale.Engine.Animation;
using Ironvale.Engine.Audio;
using Ironvale.Infantry;

namespace Ironvale.Content.Soldiers;

/// <summary>The settings of one kind of soldier, as the soldiers' file has them.</summary>
/// <param name="Id">The name of the render model. Entries have the order of <see cref="SoldierModels.All"/>.</param>
/// <param name="Mind">The soldier's default behaviour tree.</param>
/// <param name="Speed">The soldier's running speed, in metres per second.</param>
/// <param name="Health">The soldier's health at the start.</param>
/// <param name="Voices">The voices from which the soldier gets one.</param>
/// <param name="Weapons">
/// The weapons from which the soldier gets one, each with its weight: how often it is chosen compared with the others.
/// </param>
/// <param name="Armor">The percentage of the damage by shots and explosions that the soldier is spared.</param>
/// <param name="Fists">Whether the soldier can fight without a weapon.</param>
/// <param name="Undead">Whether the soldier is a zombie, which also notices dead soldiers.</param>
/// <param name="Caution">The health below which the soldier takes cover.</param>
/// <param name="Coins">The least and the most coins that the soldier drops.</param>
public sealed record SoldierEntry(
    [property: MinLength(1)] string Id, [property: MinLength(1)] string Mind, [property: Range(0.5, 8)] float Speed,
    [property: Range(1, 100)] float Health, [property: MinLength(1)] string[] Voices, Dictionary<Weapon, int> Weapons,
    [property: Range(0, 100)] float Armor = 0, bool Fists = false, bool Undead = false,
    [
        property: Range(0, 100),
    ] float Caution = 0,
    int[]? Coins = null)
{
    private const string File = "Soldiers/soldiers.json";

    /// <summary>Reads all soldiers, for the <see cref="SoldierLibrary"/>.</summary>
    public static SoldierDefinitionList ReadAll()
    {
        var entries = ContentFile.ReadList<SoldierEntry>(File);
        if (entries.Count != SoldierModels.All.Count)
            throw ContentFile.Fail(File, "", $"there are {entries.Count} soldiers for {SoldierModels.All.Count} models.");
        return new SoldierDefinitionList(
            [.. entries.Select(static (entry, number) => entry.Make(SoldierModels.All[number]))],
            [.. SoldierVoices.All.Select(Make)]);
    }

    private SoldierDefinition Make(Template model)
    {
        if (model.Name != Id)
            throw ContentFile.Fail(File, Id, $"\"{model.Name}\" belongs here, since others know soldiers by their numbers.");
        foreach (var voice in Voices)
        {
            if (SoldierVoices.All.All(known => known.Name != voice))
                throw ContentFile.Fail(File, Id, $"there is no voice \"{voice}\".");
        }
        return new SoldierDefinition
        {
            id = Id,
            speed = Speed,
            health = Health,
            armor = Armor,
            bodyAttack = Fists,
            zombie = Undead,
            MinHealtToEvade = Caution,
            Weapons = [.. Weapons.Select(static one => new SoldierWeaponDefinition(one.Key.ToString(), one.Key, one.Value))],
            displayPrefab = model,
            personality = Voices,
            ConsOnDeadMin = Coins?[0] ?? 6,
            ConsOnDeadMax = Coins?[^1] ?? 9,
            defaultBehavior = GameTrees.Require(File, Id, Mind),
            animator = model.Original.Require<Animator>().Graph,
        };
    }

    private static SoldierSoundsDefinition Make(SoldierVoice voice) => new(voice.Name)
    {
        Clear = Weigh(voice.Clear),
        Gogo = Weigh(voice.Gogo),
        KeepingFire = Weigh(voice.KeepingFire),
        Celebration = Weigh(voice.Celebration),
        TakeDamage = Weigh(voice.TakeDamage),
    };

    private static SoldierSoundDefinition[] Weigh(IReadOnlyList<AudioClip> clips) =>
        [.. clips.Select(static clip => new SoldierSoundDefinition(clip, 1))];
}
