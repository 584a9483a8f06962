/*
 * Assembles the scene object that soldiers on maps are made from: collider, network sync, voice,
 * health, navigation, behaviour tree and weapons. The template's function runs from top to bottom,
 * and the voice and the hand are created before the components that hold references to them. Mount
 * then hangs one inactive object per hand weapon under the hand and passes the result to Soldier.
 * The navigation agent and the behaviour tree start disabled, so neither works until other code
 * enables it.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Items;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Audio;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Infantry;
using Ironvale.Net;
using Ironvale.UI.Hud;

namespace Ironvale.Content.Soldiers;

/// <summary>
/// The template of the soldiers on maps. The component <see cref="Soldier"/> then gives each one its kind from "soldiers.json", a
/// weapon and a behaviour tree.
/// </summary>
public static class Infantryman
{
    /// <summary>
    /// The number of bone components that the loop in the template adds. They are added without
    /// naming a bone, so the bones have to be assigned elsewhere, and their number must agree with
    /// this one.
    /// </summary>
    private const int SyncedBones = 11;

    public static readonly Template Template = new("Infantryman", static soldier =>
    {
        soldier.Layer = GameLayers.Military;
        // Shots and vehicles can hit this capsule.
        soldier.Add(new CapsuleCollider
        {
            Radius = 0.42f,
            Length = 1.1f,
            Centre = Vector3.UnitY * 0.95f,
            IsTrigger = true,
            IsLimb = true,
        });
        soldier.Add(new RegMaterialEfect { material = MaterialEfect.Alive });
        soldier.Add<NetObject>();
        // Only the Y axis of the rotation is synchronised, which is enough for a body that stays
        // upright and turns on the spot.
        soldier.Add(new KvoNetworkTransform
        {
            transformSyncMode = TransformSyncMode.SyncTransform,
            syncRotationAxis = AxisSyncMode.AxisY,
            channel = 3,
            movementTheshold = 0.02f,
            interpolateMovement = 0.14f,
            interpolateRotation = 0.16f,
        });
        for (var i = 0; i < SyncedBones; i++)
        {
            soldier.Add(new KvoNetworkTransformChild
            {
                channel = 3,
                sendInterval = 0.18f,
                interpolateMovement = 0.25f,
                interpolateRotation = 0.25f,
            });
        }
        // Add returns the component, so this variable is the AudioSource and not its scene object.
        // HealthAnime and Soldier share this one source.
        var voice = new SceneObject("Voice", soldier) { LocalPosition = Vector3.UnitY * 1.6f }
            .Add(new AudioSource { Group = GameMixer.InGameSounds });
        soldier.Add(new HealthAnime { m_AudiorSourcer = voice, DeathParamAnimator = "" });
        // The layers form a bit mask. Shifts bind tighter than the bitwise or, so layers 3 and 5,
        // for example, would give 8 | 32 = 40.
        soldier.Add(new ImpactDamage
        {
            ApplyOnTrigger = true,
            m_LayerCollider = 1 << GameLayers.Players | 1 << GameLayers.Vehicles,
            M_DalayImpact = 0.5f,
        });
        soldier.Add(new CoinsOnDead { m_PrefabEfect = CoinShower.Template });
        // With MovesObject and TurnsObject off, the agent leaves the soldier's position and
        // rotation alone, and other code has to apply them.
        soldier.Add(new NavigationAgent
        {
            Enabled = false,
            MovesObject = false,
            TurnsObject = false,
            Radius = 0.4f,
            Acceleration = 14,
        });
        soldier.Add(new BehaviourTree { Enabled = false });
        soldier.Add(new AutoFire { m_minDifAngleToFire = 3, m_maxSeekTimeTarget = 2 });
        soldier.Add<RagdollManager>();
        var hand = new SceneObject("Hand", soldier);
        // The weapons keep the order of HandWeapons.All.
        soldier.Add(new Soldier
        {
            m_AudioSourceVoice = voice,
            m_WeaponDefRoot = hand,
            turnSpeed = 300,
            m_weapons = [.. HandWeapons.All.Select(weapon => Mount(soldier, hand, weapon))],
        });
        soldier.Add(new SideMark { m_Width = SideMark.k_Thin });
    });

    /// <summary>
    /// The weapon's object is named after its kind and starts inactive. Only the two grenade kinds
    /// get a throwing place: the first one mounted creates "Throw", and the second finds and shares
    /// it.
    /// </summary>
    private static WeaponSoldier Mount(SceneObject soldier, SceneObject hand, HandWeapon weapon) => new(
        weapon.Kind, weapon.Stance, new SceneObject(weapon.Kind.ToString(), hand, active: false),
        weapon.Kind is Weapon.Grenade or Weapon.GreeSmokeGranade ? ThrowingHand(soldier) : null);

    /// <summary>Returns the place from which grenades fly in a high arc.</summary>
    private static SceneObject ThrowingHand(SceneObject soldier) => soldier.Find("Throw") ?? new SceneObject("Throw", soldier)
    {
        LocalPosition = new(0.25f, 1.7f, 0.45f),
        LocalRotation = Rotations.FromEuler(-42, 0, 0),
    };
}
