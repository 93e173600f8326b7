using System.Globalization;
using Varno.Game;
using Varno.Game.Guild;
using Varno.Game.Tutorial;
using Varno.LocalServer;
using Varno.Shared;

namespace Varno.Desktop;

/// <summary>Lines of tours that give the player what it takes.</summary>
internal sealed class TourGifts(Servers? servers)
{
    /// <summary>The hero or Moonstrike that the server has been asked for.</summary>
    private int _wanted;
    private bool _founds;

    /// <inheritdoc cref="TourLines.Play"/>
    public bool? Play(TextLine line) => line[0] switch
    {
        "hero" => TakeHero(line, int.Parse(line[1], CultureInfo.InvariantCulture)),
        "wield" => Wield(line, int.Parse(line[1], CultureInfo.InvariantCulture)),
        "strike" => TakeStrike(line, (int)line.Number(1)),
        "give" => Give(line),
        "level" => Raise(line),
        "lesson" => Teach((int)line.Number(1)),
        "guild" => EnrichGuild(line),
        _ => null,
    };

    private bool TakeHero(TextLine line, int hero)
    {
        if (!Net.dicCharacter.ContainsKey(hero)) Give(line, RewardType.Character, hero, 1);
        if (Net.playerInfo.netPlayerInfo!.StandbyChara == hero) return true;
        if (_wanted != hero) VarnoGameManager.Instance.CharacterStandby(_wanted = hero, () => _wanted = 0);
        return false;
    }

    private bool Wield(TextLine line, int weapon)
    {
        if (!Net.dicWeapon.ContainsKey(weapon)) Give(line, RewardType.Weapon, weapon, 1);
        Net.Send(new WeaponWieldReq { WeaponID = weapon, WieldPart = 1 }, _ => { });
        return true;
    }

    /// <summary>A request at a time: what must be learnt and raised before it comes first.</summary>
    private bool TakeStrike(TextLine line, int strike)
    {
        if (Tables.GetFinalStrikeTable(strike, 1) is not { } first) throw line.Fault($"there is no Moonstrike {strike}");
        if (Net.playerInfo.netPlayerInfo!.MainWeaponFSID == strike) return true;
        if (_wanted == strike) return false;
        _wanted = strike;
        NetFinalStrikeInfo[] own = [.. Net.dicFinalStrike.Values.Select(known => known.netFinalStrikeInfo!)];
        if (own.Any(known => known.FinalStrikeID == strike)) Net.Send(new FSSetupReq { FinalStrikeID = strike, WieldPart = (sbyte)WeaponWieldType.MainWeapon }, _ => _wanted = 0);
        else if (first.n_UNLOCK_LV > own.Sum(known => known.Level) && own.FirstOrDefault(known => Tables.GetFinalStrikeTable(known.FinalStrikeID, known.Level + 1) is not null) is { } raised)
        {
            FS_TABLE row = Tables.GetFinalStrikeTable(raised.FinalStrikeID, raised.Level)!;
            Give(line, RewardType.Item, VarnoConst.ITEMID_FS_POWERUP, row.n_MATERIAL);
            Give(line, RewardType.Item, VarnoConst.ITEMID_MONEY, row.n_MONEY);
            Net.Send(new FSLevelUpReq { TableDataID = row.n_ID }, _ => _wanted = 0);
        }
        else
        {
            FS_TABLE row = first.n_UNLOCK_LV <= own.Sum(known => known.Level) ? first
                : Data.FS_TABLE_DICT.Values.Where(other => other.n_LV == 1 && !Net.dicFinalStrike.ContainsKey(other.n_FS_ID)).MinBy(other => other.n_UNLOCK_LV)!;
            if (row.n_UNLOCK_COUNT != 0) Give(line, RewardType.Item, row.n_UNLOCK_ID, row.n_UNLOCK_COUNT);
            Net.Send(new FSUnlockReq { TableDataID = row.n_ID }, _ => _wanted = 0);
        }
        return false;
    }

    /// <summary>A level begins where the one below it ends.</summary>
    private bool Raise(TextLine line)
    {
        if (!Data.EXP_TABLE_DICT.TryGetValue((int)line.Number(1) - 1, out EXP_TABLE? below)) throw line.Fault($"there is no level {line[1]}");
        Give(line, RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, below.n_TOTAL_RANKEXP - (Net.playerInfo.netPlayerInfo?.Exp ?? 0));
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.PLAYER_LEVEL_UP);
        return true;
    }

    /// <summary>The server knows that it is done; until the game ends, the player has forgotten it. After a stage there is room for one.</summary>
    private static bool Teach(int lesson)
    {
        TutorialUI.CheckTutorialStageEnd(0, () => { });
        Net.TutorialList.Remove(lesson);
        TutorialUI.CheckTutorialTriggerName("UI_Hometop");
        return TutorialUI.IsTutorialing();
    }

    private bool EnrichGuild(TextLine line)
    {
        if (!GuildSystem.Instance.HasGuild)
        {
            if (!_founds) GuildSystem.Instance.ReqCreateGuild("The Menders", "", "", 0, 0, 0, 0);
            _founds = true;
            return false;
        }
        if (servers is null) throw line.Fault("only the local server gives things away");
        servers.Enrich(GameServerService.Instance.ServiceToken, (int)line.Number(1), line.Count > 2 ? (int)line.Number(2) : 0);
        GuildSystem.Instance.ReqGetGuildInfo(false);
        return true;
    }

    private bool Give(TextLine line)
    {
        RewardType type = line[1] == "hero" ? RewardType.Character : Enum.TryParse(line[1], ignoreCase: true, out RewardType named) ? named : throw line.Fault($"there is no kind of reward \"{line[1]}\"");
        if (line[2] == "all" && type is (RewardType.Character or RewardType.Weapon))
            foreach (int id in type == RewardType.Weapon ? Data.WEAPON_TABLE_DICT.Keys : Data.CHARACTER_TABLE_DICT.Values.Where(row => row.n_ENABLE_FLAG != 0).Select(row => row.n_ID)) Give(line, type, id, 1);
        else Give(line, type, (int)line.Number(2), line.Count > 3 ? (int)line.Number(3) : 1);
        return true;
    }

    private void Give(TextLine line, RewardType type, int id, int amount)
    {
        bool isKnown = type switch
        {
            RewardType.Item => Data.ITEM_TABLE_DICT.ContainsKey(id),
            RewardType.Weapon => Data.WEAPON_TABLE_DICT.ContainsKey(id),
            RewardType.Chip => Data.DISC_TABLE_DICT.ContainsKey(id),
            RewardType.Card => Data.CARD_TABLE_DICT.ContainsKey(id),
            RewardType.Equipment => Data.EQUIP_TABLE_DICT.ContainsKey(id),
            RewardType.Character => Data.CHARACTER_TABLE_DICT.ContainsKey(id),
            _ => true,
        };
        if (!isKnown) throw line.Fault($"there is no {type} {id}");
        if (servers is null) throw line.Fault("only the local server gives things away");
        (NetRewardsEntity rewards, NetPlayerInfo player) = servers.Give(GameServerService.Instance.ServiceToken, type, id, amount);
        Net.playerInfo.netPlayerInfo = player;
        Net.Cache.Take(rewards);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_PLAYER_BOX);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_TOPBAR_DATA);
    }
}
