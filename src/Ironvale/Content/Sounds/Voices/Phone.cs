namespace Ironvale.Content.Sounds.Voices;

/// <summary>One sound of speech.</summary>
/// <param name="Seconds">The length of the sound in seconds, at normal speed.</param>
/// <param name="Mouth">The three frequencies that the mouth amplifies most, in hertz, for a head of normal size.</param>
/// <param name="Tone">The loudness of the voice in the sound, from 0 to 1.</param>
/// <param name="Hiss">The loudness of the breath.</param>
/// <param name="HissPitch">The frequency of the hiss in hertz, or 0 for breath through the open mouth.</param>
internal sealed record Phone(float Seconds, Vector3 Mouth, float Tone, float Hiss = 0, float HissPitch = 0)
{
    private static readonly Dictionary<char, Phone> Known = new()
    {
        ['a'] = new(0.13f, new(850, 1300, 2700), 1),
        ['e'] = new(0.12f, new(560, 1900, 2600), 0.95f),
        ['i'] = new(0.12f, new(320, 2400, 3100), 0.9f),
        ['o'] = new(0.13f, new(520, 900, 2600), 1),
        ['u'] = new(0.13f, new(350, 750, 2500), 0.9f),
        ['m'] = new(0.07f, new(260, 1000, 2200), 0.4f),
        ['n'] = new(0.06f, new(260, 1500, 2500), 0.4f),
        ['l'] = new(0.05f, new(380, 1100, 2700), 0.55f),
        ['r'] = new(0.08f, new(450, 1250, 1700), 0.5f, 0.1f),
        ['j'] = new(0.05f, new(280, 2300, 3000), 0.7f),
        ['w'] = new(0.06f, new(320, 640, 2400), 0.6f),
        ['h'] = new(0.07f, new(600, 1400, 2600), 0.05f, 0.5f),
        ['s'] = new(0.09f, new(320, 1700, 2600), 0, 0.45f, 6200),
        ['f'] = new(0.07f, new(320, 1100, 2400), 0, 0.25f, 3600),
        // The "ch" of "loch".
        ['x'] = new(0.1f, new(500, 1300, 2300), 0.1f, 0.6f, 1500),
        ['b'] = new(0.045f, new(250, 800, 2200), 0.1f, 0.25f, 600) { IsBurst = true },
        ['d'] = new(0.045f, new(280, 1700, 2600), 0.1f, 0.3f, 3200) { IsBurst = true },
        ['g'] = new(0.05f, new(280, 1600, 2300), 0.1f, 0.35f, 1700) { IsBurst = true },
        ['p'] = new(0.06f, new(300, 800, 2200), 0, 0.5f, 700) { IsBurst = true },
        ['t'] = new(0.06f, new(320, 1700, 2600), 0, 0.6f, 3900) { IsBurst = true },
        ['k'] = new(0.06f, new(300, 1700, 2300), 0, 0.6f, 1900) { IsBurst = true },
        [' '] = new(0.08f, new(500, 1400, 2500), 0),
    };

    /// <summary>Whether the sound begins with silence and then bursts out, as "p" does.</summary>
    public bool IsBurst { get; private init; }

    public static IReadOnlyList<Phone> Read(string sounds) => [.. sounds.Select(static sound => Known[sound])];
}
