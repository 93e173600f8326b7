using System.Globalization;

namespace Varno.Battle;

/// <summary>Passive skills that reload for ten minutes or more act once a game, also for a hero who comes back or is built anew.</summary>
internal static class OncePerGame
{
    private const int LongReload = 600_000;

    public static bool Applies(SKILL_TABLE row) => row.n_RELOAD >= LongReload;

    /// <summary>False when it has acted already. A weapon's passive counts once for all heroes of the player.</summary>
    public static bool Take(PassiveskillStatus status, StageObjBase? owner)
    {
        if (owner is not VarnoCharacter hero) return true;
        string player = hero.sNetSerialID, who = hero.CharacterID.ToString(CultureInfo.InvariantCulture);
        string id = status.tSKILL_TABLE.n_ID.ToString(CultureInfo.InvariantCulture);
        bool ofWeapon = status.nWeaponCheck is 4 or 8;
        foreach (string text in StageRun.Current.Results)
            if (text.Split(',') is [var by, var character, var passive, ..] && by == player && passive == id && (ofWeapon || character == who)) return false;
        string news = $"{player},{who},{id}";
        StageUpdate.AddPerGameSavaData(news);
        if (StageUpdate.gbIsNetGame) StageUpdate.Tell(FighterWord.Kept, news, evenAsGuest: true);
        return true;
    }
}
