/*
 * Turns a soldier type into a model index, and that index into a body, stats, voice and behaviour
 * tree. SelectSoldier picks the index, and SetSoldierModel applies the definition behind it.
 * CheckModel, called each frame, applies the definition again when the index has changed or no
 * render exists. OnInitRender connects a new model to health, animation, ragdoll and weapons, and
 * OnReleaseRender undoes those links. Both work through m_Animator, which is null while the
 * soldier has no model.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Rendering;
using Ironvale.Engine.Animation;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;

namespace Ironvale.Infantry;

/// <summary>The soldier's kind, model, voice and behaviour tree.</summary>
public sealed partial class Soldier
{
    /// <summary>The bones whose poses clients are sent during a fall, in the order of the components that send them.</summary>
    private static readonly BoneRole[] k_SyncedBones =
    [
        BoneRole.Hips, BoneRole.Spine, BoneRole.Head, BoneRole.LeftUpperArm, BoneRole.LeftLowerArm, BoneRole.RightUpperArm,
        BoneRole.RightLowerArm, BoneRole.LeftUpperLeg, BoneRole.LeftLowerLeg, BoneRole.RightUpperLeg, BoneRole.RightLowerLeg,
    ];

    private readonly List<HealthProxy> m_HealthProxies = [];
    private Animator? m_Animator;
    private LookAt? m_LookAt;
    private byte m_SoldierIndexModelInitial;
    /// <summary>
    /// The index whose definition was applied last. CheckModel compares it with m_SoldierIndexModel
    /// to notice a change.
    /// </summary>
    private int m_CurrentSoldierIndexModel;
    /// <summary>
    /// Set once a definition has been applied. Until then a personality is only stored, and the
    /// voice methods called for clients play nothing.
    /// </summary>
    private bool m_SoldierInit;
    private bool m_destroying;

    public SoldierType GetSoldierType { get; private set; }

    /// <summary>The fixed properties of the soldier's kind.</summary>
    public SoldierDefinition soldierDefinition { get; private set; } = SoldierDefinition.Empty;

    public Animator? animator => m_Animator.Alive();

    /// <summary>The number of the idle animation. It is the value of the animator's parameter "Animation_int".</summary>
    public byte CurrentAnimation
    {
        get => m_Anime.Idle;
        set
        {
            if (value != m_Anime.Idle)
                m_Anime.SetAnime_Animation(value);
        }
    }

    /// <summary>
    /// Chooses the soldier's kind, before clients are shown the soldier. If pTree is null, the soldier gets the default behaviour
    /// tree of its definition.
    /// </summary>
    public void SelectSoldier(SoldierType pType, TreeAsset? pTree)
    {
        GetSoldierType = pType;
        // A type without models, such as one that ModelsOf doesn't list, leaves the index as it
        // is, so the definition of the present index is applied.
        if (ModelsOf(pType) is { Length: > 0 } models)
            m_SoldierIndexModel.Value = RandomSource.Shared.Pick(models);
        // Resets health, so it comes before SetLayer, which asks whether the soldier is dead.
        SetSoldierModel(pTree);
        SetLayer();
    }

    public void SittingOnGround() => m_Anime.SetAnime_Animation(GameConstsAnime.c_AnimeType_Idle_SittingOnGround);

    public void StandNotIdle() => m_Anime.SetAnime_Animation(GameConstsAnime.c_AnimeType_NotIdle);

    protected override void OnInitRender(BaseRender pRenderType)
    {
        base.OnInitRender(pRenderType);
        var model = pRenderType.Object;
        // The cast throws if the model's render is of another class, so soldier prefabs need a
        // SoldierRender.
        var body = (SoldierRender)pRenderType;
        body.onAnimatorMove += OnAnimatorMove;
        body.onFireInAnimation += m_Weaponry.OnFireInAnimation;

        m_HealthProxies.Clear();
        model.GetAllInTree(m_HealthProxies, includeInactive: true);
        // Ties each part of the body to this soldier's one health object.
        foreach (var part in m_HealthProxies)
            part.m_HealthRef = health;
        m_ImpactDamage.m_DelayImpactObjects = [.. model.GetAllInTree<ImpactDamage>(includeInactive: true)];

        m_Animator = model.Require<Animator>();
        // Optional, unlike the animator: LookAhead does nothing when it is null.
        m_LookAt = model.Get<LookAt>();
        m_Animator.Bone(BoneRole.Hips)?.SetLayer(Layers.Number(GameConsts.RagdollLayer), int.MaxValue);
        ragdollManager.ConfigureRagDoll(m_Animator);
        // Bones and components are paired by index, and the shorter list ends the loop. With eight
        // components for the eleven bones, the left lower leg and the right leg get none.
        for (var i = 0; i < k_SyncedBones.Length && i < m_NetworkTransformChilds.Length; i++)
            m_NetworkTransformChilds[i].target = m_Animator.Bone(k_SyncedBones[i]);
        // Makes the weapon's root follow the right hand. OnReleaseRender finds the same hand again
        // to undo this.
        if (m_WeaponDefRoot is { } hold && m_Animator.Bone(BoneRole.RightHand) is { } hand)
            glueHelper.AddGlueCenter(hand, hold);
        m_Anime.Take(m_Animator);
    }

    /// <summary>Sets up another model when the server has chosen one.</summary>
    private void CheckModel()
    {
        if (m_CurrentSoldierIndexModel == m_SoldierIndexModel && render is not null)
            return;
        // Null selects the definition's default tree on a machine that runs trees.
        SetSoldierModel(null);
        if (!HasAuthority)
            SetInRagdollValue(m_inRagdoll);
        SetLayer();
    }

    /// <summary>
    /// Applies the definition at m_SoldierIndexModel. The steps depend on their order: the tree
    /// must be in place before it is offered the speed, and m_SoldierInit must be set before the
    /// personality is chosen.
    /// </summary>
    private void SetSoldierModel(TreeAsset? pTree)
    {
        soldierDefinition = SoldierLibrary.GetDataForIndex(m_SoldierIndexModel);
        prefabRender = soldierDefinition.displayPrefab;
        // Before the first model is set up there is no animator, and this step is skipped.
        if (m_Animator is { } body && soldierDefinition.animator is { } moves && body.Graph != moves)
            body.Graph = moves;
        // Behaviour trees run on the server only.
        if (NetServer.IsActive || !NetClient.IsActive)
            ChangeMind(pTree ?? soldierDefinition.defaultBehavior);
        // The setter also offers the speed to the tree just installed, raised by addOnSpeed: 4
        // with an addOnSpeed of 0.25 is offered as 5.
        speed = soldierDefinition.speed;
        health.armor = soldierDefinition.armor;
        health.startingHealth = soldierDefinition.health;
        // Comes after the armour and starting health are assigned, so that the reset finds this
        // definition's values.
        health.SetDefaults();
        if (Object.Get<CoinsOnDead>() is { } coins)
        {
            coins.minCoins = soldierDefinition.ConsOnDeadMin;
            coins.maxCoins = soldierDefinition.ConsOnDeadMax;
        }
        // Marks the index as applied. Otherwise CheckModel would repeat the setup in each frame.
        m_CurrentSoldierIndexModel = m_SoldierIndexModel;
        m_SoldierInit = true;
        SetSoldierPersonality(m_SoldierPersonality);
    }

    /// <summary>
    /// Stores the personality in any case, but loads its sounds only once a definition is there.
    /// SetSoldierModel therefore calls it again with the stored value.
    /// </summary>
    private void SetSoldierPersonality(byte pPersonality)
    {
        m_SoldierPersonality.Value = pPersonality;
        if (m_destroying)
            return;
        if (GameManager.Instance is null)
        {
            Log.Error("SelectSoldierPersonality -> GameManager is null");
            return;
        }
        if (!m_SoldierInit)
            return;
        var names = soldierDefinition.personality;
        // Only a machine that runs behaviour trees draws the random personality. It writes the
        // result back, so the stored value names the voice really used.
        if (pPersonality == k_AnyPersonality && HasMind)
            m_SoldierPersonality.Value = pPersonality = (byte)RandomSource.Shared.Whole(0, names.Count);
        // An index past the end gives the empty set of sounds: with three names, 2 picks the last
        // and 3 picks none.
        m_SoldierSounds = pPersonality < names.Count
            ? SoldierLibrary.GetSoundDataByID(names[pPersonality])
            : SoldierSoundsDefinition.Empty;
        health.takeDamageAudio = [.. m_SoldierSounds.TakeDamage.Select(static one => one.clip)];
    }

    /// <summary>
    /// Sets the layer by which the server's units tell terrorists, all other soldiers and the dead apart. The soldier's type
    /// isn't sent to clients, so they have all living soldiers on one layer.
    /// </summary>
    private void SetLayer() =>
        Object.Layer = health.IsDeath() ? Layers.Number(GameConsts.DeadLayer)
            : GetSoldierType == SoldierType.Terrorist ? GameLayers.Terrorist
            : GameLayers.Military;

    /// <summary>
    /// Undoes OnInitRender. The handlers are removed so that the old model can no longer move this
    /// soldier or release its throws.
    /// </summary>
    private void OnReleaseRender()
    {
        if (render is SoldierRender old)
        {
            old.onAnimatorMove -= OnAnimatorMove;
            old.onFireInAnimation -= m_Weaponry.OnFireInAnimation;
        }
        // The hand is found through m_Animator, so this must happen before that field is set to
        // null.
        if (m_Animator.Alive()?.Bone(BoneRole.RightHand) is { } hand)
            glueHelper.ClearGlue(hand);
        ragdollManager.Release();
        m_HealthProxies.Clear();
        m_ImpactDamage.m_DelayImpactObjects = [];
        m_Animator = null;
        m_Anime.Take(null);
        m_LookAt = null;
    }

    /// <summary>
    /// Maps a type to the model indices it may use. An unlisted type gives an empty array, never
    /// null.
    /// </summary>
    private static byte[] ModelsOf(SoldierType pType) => pType switch
    {
        SoldierType.Military => GameConsts.c_ModelsMilitary,
        SoldierType.Terrorist => GameConsts.c_ModelsTerrorist,
        SoldierType.Random => GameConsts.c_ModelsImplementeds,
        SoldierType.MilitaryGree => GameConsts.c_ModelsMilitaryGree,
        SoldierType.MilitaryGree2 => GameConsts.c_ModelsMilitaryGree2,
        SoldierType.CityPolice => GameConsts.c_ModelsCityPolice,
        SoldierType.Pilot => GameConsts.c_ModelsPilot,
        SoldierType.Zumbi => GameConsts.c_ModelsZumbi,
        SoldierType.Celebration => GameConsts.c_ModelsCelebration,
        SoldierType.DayOfTheDead => GameConsts.c_ModelsDayOfTheDead,
        SoldierType.RiotCop => GameConsts.c_ModelsRiotCop,
        SoldierType.AirportTerrorist => GameConsts.c_ModelsAirportTerrorist,
        SoldierType.AirportCops => GameConsts.c_ModelsAirportCops,
        SoldierType.SingleCity => GameConsts.c_ModelsCitySingle,
        SoldierType.SingleAirport => GameConsts.c_ModelsCityAirport,
        _ => [],
    };
}
