/*
 * Gives the rest of the program compile-time names for achievement ids, so that a mistyped id
 * fails to compile instead of silently matching nothing. The class is partial and holds only
 * constants here, with no state and no order of calls. The compiler copies a constant's value into
 * the code that uses it, so an assembly built against an old value keeps it until it is rebuilt.
 * An id that changes here must change in the catalogue too, or the two no longer match.
 */
namespace Ironvale.Foundation;

public static partial class GameConsts
{
    // The ids of achievements. "Content/Catalogue/achievements.json" says what each is given for.
    public const string achievement_victorious = "victorious";
    /// <summary>
    /// The value is the constant's name without its prefix: achievement_get_out_of_the_way gives
    /// "get_out_of_the_way". The other ids follow the same rule, and no two are equal.
    /// </summary>
    public const string achievement_get_out_of_the_way = "get_out_of_the_way";
    public const string achievement_colonel = "colonel";
    public const string achievement_drone_controller = "drone_controller";
    public const string achievement_general = "general";
    public const string achievement_reinforced_tank = "reinforced_tank";
    public const string achievement_powerups_tracker = "powerups_tracker";
    public const string achievement_cadet = "cadet";
    public const string achievement_medal_of_honor = "medal_of_honor";
    public const string achievement_without_transport = "without_transport";
    public const string achievement_invincible = "invincible";
    public const string achievement_bomber = "bomber";
    public const string achievement_first = "first";
    public const string achievement_big_explosion = "big_explosion";
    public const string achievement_adventurous = "adventurous";
    public const string achievement_beginning_of_fortune = "beginning_of_fortune";
    public const string achievement_drone_destroyer = "drone_destroyer";
    public const string achievement_indestructible = "indestructible";
    public const string achievement_improver = "improver";
    public const string achievement_good_official = "good_official";
    public const string achievement_commandant = "commandant";
    public const string achievement_experienced_military = "experienced_military";
    public const string achievement_gratitude = "gratitude";
    public const string achievement_minefield = "minefield";
    public const string achievement_fire_master = "fire_master";
    public const string achievement_king_of_the_tanks = "king_of_the_tanks";
    public const string achievement_game_master = "game_master";
    public const string achievement_total_domination = "total_domination";
    public const string achievement_captain = "captain";
    public const string achievement_joystick = "joystick";
    public const string achievement_marshal = "marshal";
    public const string achievement_conqueror = "conqueror";
    /// <summary>
    /// This id begins with the whole of "air_destroyer_i", so the two can be told apart only by
    /// comparing complete strings; a search by prefix for the shorter one would find both. It also
    /// stands before it, so the order of declaration is no ranking.
    /// </summary>
    public const string achievement_air_destroyer_ii = "air_destroyer_ii";
    public const string achievement_partner = "partner";
    public const string achievement_coins_collector = "coins_collector";
    public const string achievement_air_destroyer_i = "air_destroyer_i";
    public const string achievement_apprentice = "apprentice";
    public const string achievement_mechanic = "mechanic";
    public const string achievement_invisible = "invisible";
    public const string achievement_great_commander = "great_commander";
    public const string achievement_two_for_one = "two_for_one";
}
