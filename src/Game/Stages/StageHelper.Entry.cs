using Varno.Game.Shop;

namespace Varno.Game.Stages;

/// <summary>Who may enter a stage, and what a player hears who may not.</summary>
public sealed partial class StageHelper
{
    /// <summary>Why a stage stays closed: energy, level, an earlier stage, plays or time.</summary>
    public enum StageJoinCondition { NONE = 0, AP = 1, RANK = 2, PRE = 3, COUNT = 4, TIME = 5 }

    /// <summary>Whether the player may play a stage so many times now, or else the first reason against it. No stage at all has no reason.</summary>
    public bool IsStageConditionOK(STAGE_TABLE? stageTable, out StageJoinCondition condition, int count)
    {
        condition = StageJoinCondition.NONE;
        if (stageTable is null) return false;
        condition = FirstObstacle(stageTable, count);
        return condition == StageJoinCondition.NONE;
    }

    /// <summary>Whether the player has cleared what comes first.</summary>
    public bool IsUnlocked(STAGE_TABLE stage) => StageEntry.IsUnlocked(_player, stage);

    /// <summary>The energy that one play takes now.</summary>
    public int Cost(STAGE_TABLE stage) => StageBonus.Energy(_player, stage);

    private StageJoinCondition FirstObstacle(STAGE_TABLE stage, int count)
    {
        if (Player.GetLV() < stage.n_RANK) return StageJoinCondition.RANK;
        if (!StageEntry.IsUnlocked(_player, stage)) return StageJoinCondition.PRE;
        if (StageEntry.IsLimited(stage) && StageEntry.PlaysLeft(_player, stage) < 1) return StageJoinCondition.COUNT;
        if (Energy(stage) < (long)Cost(stage) * count) return StageJoinCondition.AP;
        return Tables.IsOpeningDate(stage.s_BEGIN_TIME, stage.s_END_TIME, VarnoGameManager.Instance.ServerUnixTimeNowUTC)
            ? StageJoinCondition.NONE : StageJoinCondition.TIME;
    }

    private static int Energy(STAGE_TABLE stage) =>
        StageEntry.IsFestival(stage) ? Player.GetEventStamina() : Player.GetStamina();

    /// <summary>The plays left on a limited stage that the player knows; 0 for one without a limit.</summary>
    public int GetAvailableChallengeCount(STAGE_TABLE stageTable)
    {
        bool isKnown = stageTable.n_TYPE == (int)StageType.Activity || _player.Stage(stageTable.n_ID) is not null;
        return isKnown && StageEntry.IsLimited(stageTable) ? StageEntry.PlaysLeft(_player, stageTable) : 0;
    }

    /// <summary>Tells the player why a stage stays closed, and offers what can be bought.</summary>
    public void DisplayConditionInfo(STAGE_TABLE stage, StageJoinCondition condition, Callback? p_cb)
    {
        switch (condition)
        {
            case StageJoinCondition.AP when StageEntry.IsFestival(stage): Offer("EVENT_STAMINA_OUT", ChargeType.EventActionPoint, 0, p_cb); break;
            case StageJoinCondition.AP: OfferEnergy(p_cb); break;
            // The tries of the day's chores aren't for sale.
            case StageJoinCondition.COUNT when stage.n_TYPE == (int)StageType.Activity: VarnoGameManager.ShowTipDialogByKey("PLAY_COUNT_OUT_CHARGE_TITLE"); break;
            case StageJoinCondition.COUNT: Offer("PLAY_COUNT_OUT_CHARGE", ChargeType.BossChallenge, stage.n_ID, p_cb); break;
            case StageJoinCondition.RANK: VarnoGameManager.ShowTipDialog(Texts.GetStr("RESTRICT_PLAYER_RANK", stage.n_RANK)); break;
            case StageJoinCondition.PRE: VarnoGameManager.ShowTipDialog(Needs(stage)); break;
            case StageJoinCondition.TIME: VarnoGameManager.ShowTipDialogByKey("RESTRICT_STAGE_TIME"); break;
        }
    }

    /// <summary>Tells the player that energy is missing, and offers some.</summary>
    public static void OfferEnergy(Callback? closed = null) => Offer("STAMINA_OUT", ChargeType.ActionPoint, 0, closed);

    /// <summary>Tells the player that no tries are left, and offers some.</summary>
    public static void OfferTries(ChargeType type) => Offer("PLAY_COUNT_OUT_CHARGE", type, 0, null);

    /// <summary>Which stage must be cleared first; nothing when none is missing.</summary>
    public string Needs(STAGE_TABLE stage)
    {
        if (IsUnlocked(stage) || !Data.STAGE_TABLE_DICT.TryGetValue(StageEntry.Required(stage), out STAGE_TABLE? first)) return "";
        string name = VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.STAGETEXT_TABLE_DICT, first.w_NAME);
        if (first.n_TYPE == (int)StageType.Scenario) name = $"{first.n_MAIN}-{first.n_SUB} {name}";
        // Its normal form has the same name, and is cleared.
        if (first is { n_DIFFICULTY: > 1, n_TYPE: (int)StageType.Scenario or (int)StageType.TeamUp }) name += $" · {Texts.GetStr("STAGE_HARD")}";
        return Texts.GetStr("RESTRICT_PRE_STAGE", name);
    }

    private static void Offer(string textKey, ChargeType type, int stageID, Callback? closed) =>
        UI.Open(CommonUI.Id, box =>
        {
            box.SetupQuestion(textKey, () =>
            {
                box.CloseSE = SystemSE.NONE;        // the next dialog is heard instead
                UI.Open(ShopScreens.Refill, refill => refill.Setup(type, stageID), closed);
            }, null);
        });
}
