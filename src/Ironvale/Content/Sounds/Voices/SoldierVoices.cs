/*
 * Defines the six voices by pairing each with one private Throat, whose Shout turns a text of
 * sounds into a named clip. Static fields are initialised from top to bottom, so the throats must
 * stand above the voices that call them, and the voices above the list that collects them. The
 * texts are spelled by sound, with only letters that the table in Phone knows: "brawoo" has a "w"
 * because "v" has no entry, and Phone.Read throws for such a letter. Doubled letters stand for two
 * sounds in a row. The shouts in Clear also pass Throat.Soft, which no other list does.
 */
namespace Ironvale.Content.Sounds.Voices;

/// <summary>The voices of all characters among the soldiers.</summary>
public static class SoldierVoices
{
    /// <summary>
    /// Used for all of Gruff, so a change here alters each of its clips. Across the throats, Size
    /// falls as Pitch rises: 1.08 at 118 here, 0.9 at 205 for Lad, 0.82 at 300 for Guest. Keep to
    /// that order when tuning one of them, or its voice no longer fits the row.
    /// </summary>
    private static readonly Throat Bear = new() { Pitch = 118, Size = 1.08f, Roughness = 0.55f };
    /// <summary>
    /// Speaks all of Cheerful. It sets no Tremble, TrembleRate or Drawl, so the defaults of Throat
    /// apply, as they do for Bear.
    /// </summary>
    private static readonly Throat Lad = new() { Pitch = 205, Size = 0.9f, Roughness = 0.1f };
    /// <summary>
    /// The trembling of Nervous comes from here and not from the single shouts. Tremble is the
    /// highest of all throats, and the rate of 9 is three times that of Corpse, so the two differ
    /// in speed as well as in depth.
    /// </summary>
    private static readonly Throat Coward = new()
    {
        Pitch = 255,
        Size = 0.86f,
        Roughness = 0.05f,
        Tremble = 0.07f,
        TrembleRate = 9,
    };
    /// <summary>
    /// Speaks all of Undead and holds the extremes of the set: the lowest Pitch, the largest Size
    /// and the highest Roughness. It alone sets Drawl; the other throats keep the default, so a
    /// change of that default would alter them but not this one.
    /// </summary>
    private static readonly Throat Corpse = new()
    {
        Pitch = 82,
        Size = 1.12f,
        Roughness = 0.95f,
        Tremble = 0.05f,
        TrembleRate = 3,
        Drawl = 1.9f,
    };
    /// <summary>
    /// Speaks all of Merry, with the highest Pitch and no Roughness at all. Tremble is set without
    /// a TrembleRate, so the speed of the trembling is the default of Throat.
    /// </summary>
    private static readonly Throat Guest = new() { Pitch = 300, Size = 0.82f, Roughness = 0, Tremble = 0.03f };
    /// <summary>
    /// Speaks all of Official. IsOnTheAir belongs to the throat and not to a shout, so it holds for
    /// every clip of the voice, the soft one included. Size is left at its default.
    /// </summary>
    private static readonly Throat Officer = new() { Pitch = 150, Roughness = 0.2f, IsOnTheAir = true };

    /// <summary>A deep and rough voice, like that of an old sergeant.</summary>
    public static readonly SoldierVoice Gruff = new("Gruff")
    {
        Clear = [Bear.Shout("gruff clear", "hmm", (1, 1.1f, 0.8f), Throat.Soft)],
        Gogo =
        [
            Bear.Shout("gruff gogo", "gogogoo", (1.5f, 1.9f, 1.6f)),
            Bear.Shout("gruff hup", "hap hap haap", (1.4f, 1.7f, 1.9f)),
        ],
        KeepingFire =
        [
            Bear.Shout("gruff back", "haarr", (1.2f, 1.8f, 1.2f)),
            Bear.Shout("gruff again", "nodamol", (1.3f, 1.6f, 1.1f)),
        ],
        Celebration =
        [
            Bear.Shout("gruff laughs", "hohohohoo", (1.4f, 1.5f, 1)),
            Bear.Shout("gruff cheers", "jaaxaa", (1.2f, 2, 1.5f)),
        ],
        TakeDamage =
        [
            Bear.Shout("gruff hurt", "urg", (1.6f, 1.8f, 1)),
            Bear.Shout("gruff hit", "aarx", (1.8f, 1.9f, 1.1f)),
            Bear.Shout("gruff struck", "uf", (1.5f, 1.5f, 1)),
        ],
    };

    /// <summary>A light and merry voice.</summary>
    public static readonly SoldierVoice Cheerful = new("Cheerful")
    {
        Clear = [Lad.Shout("cheerful clear", "lalaa", (1, 1.3f, 1.5f), Throat.Soft)],
        Gogo =
        [
            Lad.Shout("cheerful gogo", "jipii", (1.1f, 1.6f, 2.2f)),
            Lad.Shout("cheerful off", "ale ale hop", (1.2f, 1.5f, 1.9f)),
        ],
        KeepingFire =
        [
            Lad.Shout("cheerful back", "tadaa", (1.1f, 1.5f, 1.8f)),
            Lad.Shout("cheerful again", "noxmol", (1.2f, 1.7f, 1.4f)),
        ],
        Celebration =
        [
            Lad.Shout("cheerful cheers", "juhuuu", (1.1f, 2, 2.4f)),
            Lad.Shout("cheerful laughs", "hahahaha", (1.8f, 1.7f, 1.2f)),
        ],
        TakeDamage =
        [
            Lad.Shout("cheerful hurt", "auwa", (1.9f, 2.1f, 1.3f)),
            Lad.Shout("cheerful hit", "ups", (1.6f, 1.8f, 1.8f)),
            Lad.Shout("cheerful struck", "ei", (1.6f, 2, 1.7f)),
        ],
    };

    /// <summary>A high and trembling voice.</summary>
    public static readonly SoldierVoice Nervous = new("Nervous")
    {
        Clear = [Coward.Shout("nervous clear", "puuh", (1.4f, 1.2f, 0.8f), Throat.Soft)],
        Gogo =
        [
            Coward.Shout("nervous gogo", "ojojojoj", (1.2f, 1.6f, 1.9f)),
            Coward.Shout("nervous off", "waaaa", (1.2f, 1.8f, 2)),
        ],
        KeepingFire =
        [
            Coward.Shout("nervous back", "uiuiui", (1.1f, 1.5f, 1.3f)),
            Coward.Shout("nervous again", "nenenee", (1.3f, 1.5f, 1.2f)),
        ],
        Celebration =
        [
            Coward.Shout("nervous cheers", "jaa jaajaa", (1.3f, 1.7f, 2)),
            Coward.Shout("nervous laughs", "hihihihi", (1.5f, 1.7f, 1.9f)),
        ],
        TakeDamage =
        [
            Coward.Shout("nervous hurt", "iiii", (1.7f, 2, 1.6f)),
            Coward.Shout("nervous hit", "auauau", (1.7f, 1.9f, 1.4f)),
            Coward.Shout("nervous struck", "mamaa", (1.5f, 1.8f, 1.5f)),
        ],
    };

    /// <summary>A very deep, slow and rough voice.</summary>
    public static readonly SoldierVoice Undead = new("Undead")
    {
        Clear = [Corpse.Shout("undead clear", "mmmh", (1, 0.9f, 0.8f), Throat.Soft)],
        Gogo = [Corpse.Shout("undead gogo", "uuaarr", (1, 1.5f, 0.9f)), Corpse.Shout("undead hungry", "hirnn", (1, 1.3f, 0.8f))],
        KeepingFire =
        [
            Corpse.Shout("undead back", "xaaa", (0.9f, 1.4f, 1)),
            Corpse.Shout("undead again", "woorr", (1, 1.2f, 0.8f)),
        ],
        Celebration =
        [
            Corpse.Shout("undead cheers", "mjamjam", (1.2f, 1.4f, 1)),
            Corpse.Shout("undead sings", "uuoouu", (1, 1.6f, 1.1f)),
        ],
        TakeDamage =
        [
            Corpse.Shout("undead hurt", "urx", (1.2f, 1.3f, 0.9f)),
            Corpse.Shout("undead hit", "oox", (1.3f, 1.3f, 0.8f)),
        ],
    };

    /// <summary>The high voice of a guest at a party.</summary>
    public static readonly SoldierVoice Merry = new("Merry")
    {
        Clear = [Guest.Shout("merry clear", "aah", (1, 1.2f, 0.9f), Throat.Soft)],
        Gogo = [Guest.Shout("merry gogo", "wuhuuu", (1, 1.5f, 1.9f)), Guest.Shout("merry off", "olee olee", (1, 1.4f, 1.2f))],
        KeepingFire =
        [
            Guest.Shout("merry back", "tralalaa", (1, 1.3f, 1.5f)),
            Guest.Shout("merry again", "hopla", (1.1f, 1.5f, 1.3f)),
        ],
        Celebration =
        [
            Guest.Shout("merry cheers", "huraaa", (1, 1.6f, 1.8f)),
            Guest.Shout("merry sings", "olee oleolee", (1, 1.5f, 1.2f)),
            Guest.Shout("merry laughs", "hahahahaa", (1.6f, 1.5f, 1.1f)),
        ],
        TakeDamage =
        [
            Guest.Shout("merry hurt", "ieeh", (1.4f, 1.8f, 1.5f)),
            Guest.Shout("merry hit", "hux", (1.5f, 1.7f, 1.4f)),
            Guest.Shout("merry struck", "uaa", (1.3f, 1.6f, 1.1f)),
        ],
    };

    /// <summary>A voice through a loudhailer.</summary>
    public static readonly SoldierVoice Official = new("Official")
    {
        Clear = [Officer.Shout("official clear", "okee", (1, 1.1f, 1), Throat.Soft)],
        Gogo =
        [
            Officer.Shout("official gogo", "atensioon", (1.2f, 1.4f, 1.3f)),
            Officer.Shout("official off", "muw muwmuw", (1.3f, 1.5f, 1.4f)),
        ],
        KeepingFire =
        [
            Officer.Shout("official back", "hal stop", (1.3f, 1.5f, 1.2f)),
            Officer.Shout("official again", "repiit", (1.1f, 1.4f, 1.2f)),
        ],
        Celebration =
        [
            Officer.Shout("official cheers", "brawoo", (1.1f, 1.5f, 1.3f)),
            Officer.Shout("official laughs", "ha ha ha", (1.2f, 1.2f, 1)),
        ],
        TakeDamage =
        [
            Officer.Shout("official hurt", "auw", (1.6f, 1.7f, 1.2f)),
            Officer.Shout("official hit", "hei", (1.5f, 1.8f, 1.5f)),
        ],
    };

    /// <summary>
    /// Must stay below the six voices: the list copies the references when it is initialised, and a
    /// voice declared further down would still be null and stay null in the list. A new voice has
    /// to be added here by hand, or code that goes through All will not find it.
    /// </summary>
    public static readonly IReadOnlyList<SoldierVoice> All = [Gruff, Cheerful, Nervous, Undead, Merry, Official];
}
