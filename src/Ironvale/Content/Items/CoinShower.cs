using Ironvale.Combat.Items;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Content.Items;

/// <summary>
/// The coins that come out of destroyed units, broken crates and burst safes. <see cref="CoinParty"/> is their behaviour.
/// </summary>
public static class CoinShower
{
    // The greatest number of coins in one shower: enough for a supply crate, and few enough to send over the network.
    private const int Slots = 48;

    private static readonly Material Gold = new("gold") { Emission = 0.35f };

    public static readonly Template Template = Make("CoinShower", seconds: 25, speed: 4.2f);

    /// <summary>Coins that lie in a heap instead of flying apart.</summary>
    public static readonly Template Heap = Make("CoinHeap", seconds: 30, speed: 0.3f);

    private static Template Make(string name, float seconds, float speed) => new(name, shower =>
    {
        shower.Add<NetObject>();
        shower.Add(new CoinParty
        {
            m_maxBufferCoins = Slots,
            // At this rate, all coins have appeared before a passing tank has driven on.
            m_emissionRate = 25,
            m_collectDistance = 5,
            m_victorDistance = 14,
            m_gravity = 12,
            m_ambientColor = new Color(1, 0.97f, 0.9f),
            m_specularBrightness = 27,
            m_initialSpeed = speed,
            m_minLifetime = seconds,
            m_maxLifetime = seconds,
            m_bounceFactor = 0.6f,
            m_coinSystem = AddParticles(shower, "Coins", Slots, new ParticleSettings
            {
                Size = 0.5f,
                Mesh = Coin.Mesh,
                Material = Gold,
            }),
            m_glowSystem = AddParticles(shower, "Flashes", Slots / 8, new ParticleSettings
            {
                Size = 0.9f,
                Region = Sprites.Star,
                Glow = 1,
            }),
            m_AudioSource = shower.Add(new AudioSource { Group = GameMixer.InGameSounds }),
            m_collectSound = ItemSounds.Coin,
            m_usedLights = [new SceneObject("Light", shower) { LocalPosition = new(-0.6f, 2.2f, -0.6f) }.Add(new PointLight
            {
                Colour = Color.FromRgb(0xFFD98A),
                // A weak light, so that it brightens the coins but not the ground around them.
                Intensity = 0.15f,
                Range = 6,
            })],
        });
    });

    private static ParticleSystem AddParticles(SceneObject shower, string name, int capacity, ParticleSettings settings) =>
        new SceneObject(name, shower).Add(new ParticleSystem
        {
            PlaysWhenEnabled = false,
            Settings = settings with { Capacity = capacity },
        });
}
