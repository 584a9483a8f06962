using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Effects;
using Ironvale.Content.Models;
using Ironvale.Content.Sounds;
using Ironvale.Content.Trees;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Content.Vehicles;

/// <summary>
/// A lorry full of fuel that drives to a target without a driver. Close to the target it beeps, then explodes. A shot makes it
/// explode earlier.
/// </summary>
public static class FuelTruck
{
    public static readonly Template Template = new(nameof(FuelTruck), static truck =>
    {
        var look = new SceneObject("Look", truck);
        // The explosion is played by the lorry's first source. That of the engine would play it again for the next lorry from the
        // pool.
        truck.Add(new AudioSource { Group = GameMixer.InGameSounds });
        TransportTruck.Build(
            truck,
            GameTrees.FuelTruck,
            // The load explodes at the first hit, so the lorry's own health hardly matters.
            new Health { armor = 100, m_ExplosionPrefab = Blasts.VehicleDeath },
            new LandBombVehicle
            {
                m_VehicleType = VehicleType.FuelTruck,
                m_PrefabRender = Tanker.Model,
                m_PrefabParent = look,
                speed = 8,
            });
        truck.Add(new Explosion
        {
            weaponType = Weapon.FuelTruck,
            canHit = true,
            IgnoreTrigger = true,
            m_RendererGameObjec = look,
        });
        truck.Add(new Load
        {
            Beeper = new SceneObject("Beeper", truck).Add(new AudioSource
            {
                Clip = ItemSounds.Beep,
                Loop = true,
                Group = GameMixer.InGameSounds,
            }),
        });
    });

    /// <summary>Beeps before the load explodes, and destroys the lorry with it.</summary>
    private sealed class Load : Component
    {
        public AudioSource Beeper { get; set; } = null!;

        protected override void OnCreated()
        {
            var fuel = Object.Require<Explosion>();
            fuel.onStartDelayExplosion += Beeper.Play;
            fuel.onExplosion += End;
        }

        private void End()
        {
            Beeper.Stop();
            if (NetServer.IsActive)
                Object.Require<Health>().InternalSelfDestory();
        }
    }
}
