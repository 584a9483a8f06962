/*
 * Names what the code shares with the animation graph of soldiers, so that tasks and the ragdoll
 * code refer to the same parameters, layers and states. The strings and numbers must match the
 * graph; the compiler can't check them. PlayDefaults resets an animator from the list of default
 * states.
 */
using Ironvale.Engine.Animation;

namespace Ironvale.Infantry;

/// <summary>The parameters, layers, states and values of soldiers' animators.</summary>
public static class GameConstsAnime
{
    public const string c_Speed = "Speed_f";
    public const string c_Shoot = "Shoot_b";
    public const string c_Reload = "Reload_b";
    public const string c_WeaponType = "WeaponType_int";
    public const string c_Body_Vertical = "Body_Vertical_f";
    public const string c_Body_Horizontal = "Body_Horizontal_f";
    public const string c_Crouch = "Crouch_b";
    public const string c_Head_Vertical = "Head_Vertical_f";
    public const string c_Head_Horizontal = "Head_Horizontal_f";
    public const string c_Animation = "Animation_int";
    public const string c_Attack = "Attack_int";
    public const string c_GetUpFromBelly = "GetUpFromBelly_b";
    public const string c_GetUpFromBack = "GetUpFromBack_b";

    /// <summary>
    /// The ragdoll code plays these two by name on layer 4, after it sets the matching get-up
    /// parameter to true.
    /// </summary>
    public const string c_AnimeStand_up_from_back_3 = "stand_up_from_back_3";
    public const string c_AnimeStand_up_from_belly_2 = "standing_up_from_belly_2";
    public const string c_IsNameAnimeGrenadeThrow = "Movement.GrenadeThrow";
    /// <summary>
    /// SoldierStandup compares these with the state's reported name, so they carry the prefix
    /// "Idles.", unlike the names passed to Play.
    /// </summary>
    public const string c_IsNameAnimeNotIdle = "Idles.NotIdle";
    public const string c_IsNameAnimeIdle = "Idles.Idle";

    // Values of "WeaponType_int".
    public const byte c_WeaponTypeNoWeapon = 0;
    public const byte c_WeaponTypePistol = 1;
    public const byte c_WeaponTypeSubMachineGun = 7;

    /// <summary>
    /// Each number is also an index into c_defaultLayerAnimator: layer 4, for example, starts in
    /// "Alive" and layer 6 in "NoWeapon".
    /// </summary>
    public const int c_LayierMoviment = 0;
    public const int c_LayierIdle = 2;
    public const int c_LayerGetuP = 4;
    public const int c_LayerWeapons = 6;
    public const int c_LayerAttack = 8;

    // Values of "Animation_int".
    public const byte c_AnimeType_NotIdle = 0;
    public const byte c_AnimeType_Idle_SexyDance = 4;
    public const byte c_AnimeType_Idle_SittingOnGround = 9;

    /// <summary>The default state of each layer.</summary>
    public static IReadOnlyList<string> c_defaultLayerAnimator { get; } =
        ["Idle", "Head", "Idle", "Idle", "Alive", "NotCrouched", "NoWeapon", "Blend Tree", "Idle"];

    /// <summary>Puts all layers into their default states.</summary>
    public static void PlayDefaults(Animator animator)
    {
        // The position in the list is the layer's number, so the nine names cover layers 0 to 8. A
        // name inserted in the middle would shift all later ones to wrong layers.
        for (var layer = 0; layer < c_defaultLayerAnimator.Count; layer++)
            animator.Play(c_defaultLayerAnimator[layer], layer: layer);
    }
}
