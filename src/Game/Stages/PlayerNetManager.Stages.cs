using Varno.Game.Friends;
using Varno.Game.Rooms;
using Varno.Game.Stages;

namespace Varno.Game;

/// <summary>Into a battle, out of it, and past it.</summary>
public sealed partial class PlayerNetManager
{
    /// <summary>The room that the next battle belongs to; it is given out once.</summary>
    public static string GetRoomID()
    {
        VarnoBattleServerManager battle = VarnoBattleServerManager.Instance;
        string id = IdIn(battle.strRoomID);
        battle.strRoomID = "";
        return id;
    }

    /// <summary>The player has gone into a stage, or 0: out of it again. If the game is closed in between, its next start tells what that has cost.</summary>
    public static void KeepOpenStage(int id)
    {
        if (Save.OpenStageID == id) return;
        Save.OpenStageID = id;
        VarnoPlayerLocalData.Instance.Save();
    }

    /// <summary>What the game server calls a room of this name.</summary>
    public static string IdIn(string room)
    {
        string id = TemUtility.GetSubString("PVP[", "]", room, false, false).Trim();
        return id.Length > 0 ? id : TemUtility.GetSubString("PVE[", "]", room, false, false).Trim();
    }

    /// <summary>Asks to be let in.</summary>
    public void StageStartReq(int p_stageID, string p_stageKey, uint p_stageCrc, Action<string>? p_cb, int epRatio = 1, Action<bool>? completed = null) =>
        Send(new StageStartReq { StageKey = p_stageKey, StageID = p_stageID, RoomID = GetRoomID(), StageCRC = p_stageCrc, EPRatio = (sbyte)epRatio }, res => p_cb.CheckTargetToInvoke(res.StageKey), completed: completed);

    /// <summary>Reports a battle's end. Some kinds of stages have requests of their own; every caller gets the same answer.</summary>
    public void StageEndReq(StageEndReq r, Action<StageEndRes>? p_cb, Action<bool>? completed = null)
    {
        // Whoever fought a friend may go back into their room, where the friend waits as long as that can be.
        VarnoCommunityManager.Instance.OnSetBusy(r.PVPMatchType == (sbyte)PVPMatchType.FriendOneVSOne ? UserStatus.Preparing : UserStatus.Online);
        Action<StageEndRes> ended = res =>
        {
            KeepOpenStage(0);
            p_cb.CheckTargetToInvoke(res);
        };
        (short w, short h) = ((short)Screen.Width, (short)Screen.Height);
        switch ((StageType)(Data.STAGE_TABLE_DICT.GetValueOrDefault(r.StageID)?.n_TYPE ?? 0))
        {
            case StageType.TWSuppress or StageType.TWLightning or StageType.TWCrusade:
                Action<TotalWarEndRes> told = res =>
                {
                    StageRun.Current.Results.Add("FinalScore" + res.FinalScore);
                    StageRun.Current.Results.Add("RecordFlag" + res.RecordFlag);
                    ended(EndOf(res.Code, res.WeaponInfoList, res.ItemList, res.CharacterInfoList, res.PlayerInfo, res.RewardEntities, res.DisplayExp, res.DisplayMoney, res.DisplayProf));
                };
                Send(new TotalWarEndReq
                {
                    StageID = r.StageID, Result = r.Result, Score = r.Score, Power = r.Power, Duration = r.Duration, KillCount = r.KillCount, ResolutionW = w, ResolutionH = h,
                }, told, told, completed);
                break;
            case StageType.RaidBoss:
                Action<RaidBossEndRes> pushed = res =>
                    ended(EndOf(res.Code, res.WeaponInfoList, res.ItemList, res.CharacterInfoList, res.PlayerInfo, res.RewardEntities, res.DisplayExp, res.DisplayMoney, res.DisplayProf));
                Send(new RaidBossEndReq
                {
                    StageID = r.StageID, Result = r.Result, Star = r.Star, Score = r.Score, Power = r.Power, Duration = r.Duration, ResolutionW = w, ResolutionH = h,
                }, pushed, pushed, completed);
                break;
            case StageType.Crusade:
                Action<CrusadeEndRes> over = res =>
                    ended(EndOf(res.Code, res.WeaponInfoList, res.ItemList, res.CharacterInfoList, res.PlayerInfo, res.RewardEntities, res.DisplayExp, res.DisplayMoney, res.DisplayProf));
                Send(new CrusadeEndReq
                {
                    StageID = r.StageID, Result = r.Result, Star = r.Star, Score = r.Score, Power = r.Power, Duration = r.Duration, ResolutionW = w, ResolutionH = h,
                }, over, over, completed);
                break;
            default:
                (r.ResolutionW, r.ResolutionH) = (w, h);
                if (Tables.GetWeaponTable(playerInfo.netPlayerInfo?.MainWeaponID ?? 0) is { } weapon &&
                    Data.SKILL_TABLE_DICT.TryGetValue(weapon.n_SKILL, out SKILL_TABLE? skill)) r.Magazine = (short)skill.n_MAGAZINE;
                // A battle that the server doesn't know has ended as well; its caller tells the player.
                Send(r, ended, refused: p_cb is null ? null : ended, completed: completed);
                break;
        }
    }

    private static StageEndRes EndOf(int code, List<NetWeaponInfo> weapons, List<NetItemInfo> items, List<NetCharacterInfo> heroes, NetPlayerInfo? player, NetRewardsEntity? rewards, int exp, int money, int prof) => new()
    {
        Code = code, WeaponInfoList = weapons, ItemList = items, CharacterInfoList = heroes, PlayerInfo = player, RewardEntities = rewards ?? new(), DisplayExp = exp, DisplayMoney = money, DisplayProf = prof,
    };
}
