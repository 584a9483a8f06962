using Ironvale.Combat.Items;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Content.Items;

/// <summary>What everything that dies leaves to the living.</summary>
public static class CoinShower
{
    // Enough for some deaths at once, and little to send with each.
    private const int Slots = 48;

    private static readonly Material Gold = new("gold") { Emission = 0.35f };

    public static readonly Template Template = new("CoinShower", static shower =>
    {
        shower.Add<NetObject>();
        shower.Add<CoinParty>(party =>
        {
            party.m_maxBufferCoins = Slots;
            party.m_collectDistance = 2.4f;
            party.m_gravity = 12;
            party.m_initialSpeed = 4.2f;
            party.m_bounceFactor = 0.6f;
            party.m_coinSystem = AddParticles(shower, "Coins", Slots, new ParticleSettings { Size = 0.5f, Mesh = Coin.Mesh, Material = Gold });
            party.m_glowSystem = AddParticles(shower, "Flashes", Slots / 8, new ParticleSettings { Size = 0.9f, Region = Sprites.Star, Glow = 1 });
            party.m_AudioSource = shower.Add<AudioSource>(source => source.Group = GameMixer.InGameSounds);
            party.m_collectSound = ItemSounds.Coin;
            party.m_usedLights = [new SceneObject("Light", shower) { LocalPosition = new(-0.6f, 2.2f, -0.6f) }.Add<PointLight>(light =>
            {
                light.Colour = Color.FromRgb(0xFFD98A);
                light.Intensity = 0.8f;
                light.Range = 6;
            })];
        });
    });

    private static ParticleSystem AddParticles(SceneObject shower, string name, int capacity, ParticleSettings settings) =>
        new SceneObject(name, shower).Add<ParticleSystem>(system =>
        {
            system.PlaysWhenEnabled = false;
            system.Settings = settings with { Capacity = capacity };
        });
}
