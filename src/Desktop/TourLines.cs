using System.Globalization;
using System.Numerics;
using Varno.Battle;
using Varno.Game;
using Varno.Game.Guild;
using Varno.Game.Stages;
using Varno.Game.Tutorial;
using Varno.LocalServer;
using Varno.Screens.LoginBonus;
using Varno.Screens.Title;
using Varno.Shared;

namespace Varno.Desktop;

/// <summary>Lines of tours that need the game: they go where no way leads yet, or only a long one, and give the player what it takes.</summary>
internal sealed class TourLines(Servers? servers, string assets, string shots = "")
{
    /// <summary>These wait until the player has logged in.</summary>
    private static readonly string[] NeedPlayer = ["stage", "lead", "hero", "wield", "strike", "give", "level", "guild"];

    private Tourist? _tourist;
    private StageUpdate? _played;
    /// <summary>The hero or Moonstrike that the server has been asked for.</summary>
    private int _wanted;
    private bool _founds, _leaves;
    private FilmStrip? _film;
    private int _filmed;

    /// <summary>The board of a new day would lie over whatever a tour wants to see.</summary>
    public static void OpenBoard(bool opens) => Prefs.Set(GoltWebViewNotice.FLAG_NOTICE_NEVER_SHOWING_TODAY, opens ? 0 : 1);

    /// <summary>Called every frame until it answers true; null for a line that it doesn't know.</summary>
    public bool? Play(TextLine line)
    {
        if (NeedPlayer.Contains(line[0]) && Net.playerInfo.netPlayerInfo is null) return false;
        switch (line[0])
        {
            case "open":
                if (!HasArrived()) return false;
                UI.Open(new ScreenId<VarnoUIBase>(line[1]), screen => ScreenSetup.Call(screen, line.Words[2..]));
                return true;
            case "enter": return Travel.To(line[1]);
            case "stage":
                // Whoever is in one goes home first.
                if (StageResManager.GetStageUpdate() is not null)
                {
                    _leaves |= Travel.To(VarnoSceneManager.SCENE_NAME_HOMETOP);
                    return false;
                }
                if (_leaves && !HasArrived()) return false;
                _leaves = false;
                return Travel.To(Stage(line), servers);
            case "lead": return Travel.Lead(Stage(line), servers);
            case "play":
                // He remembers what he has tried in a stage when several lines let him play it.
                if (_tourist is null || _played != StageResManager.GetStageUpdate()) (_tourist, _played) = (new(assets), StageResManager.GetStageUpdate());
                return _tourist.Go(line.Count > 1 && line[1] != "within" ? line.Number(1) : float.MaxValue);
            case "fall":
                if (StageUpdate.GetMainPlayerVC() is not { } fallen) return false;
                fallen.Hurt(new() { dmg = fallen.MaxHp * 100 });
                return fallen.Hp <= 0;
            case "beat":
                // In his entrance nobody falls.
                EnemyControllerBase[] bosses = [.. Fight.Now.Foes.Select(static foe => foe.mEnemy).Where(static foe => foe is { IsBoss: true, AllowAutoAim: true, Activate: true })!];
                foreach (EnemyControllerBase boss in bosses) boss.Kill();
                return bosses.Length > 0;
            case "move":
                if (Fight.Now.Foes.Find(static foe => foe.mEnemy is { IsBoss: true, AllowAutoAim: true, Activate: true })?.mEnemy is not { } warden || StageUpdate.GetMainPlayerVC() is not { } prey) return false;
                (warden.Target, warden.TargetPos) = (prey, prey.Controller.LogicPosition);
                warden.UpdateStatus((int)line.Number(1), "", null);
                return true;
            case "time":
                if (BattleInfoUI.Instance is not { } hud || StageUpdate.GetMainPlayerVC() is null) return false;
                STAGE_TABLE row = Data.STAGE_TABLE_DICT[StageHelper.Instance.nLastStageID];
                row.n_TIME = (int)MathF.Ceiling(line.Number(1));
                hud.ShowStageCountDownTime(row.n_TIME - line.Number(1));
                return true;
            case "put":
                // Whoever still arrives is put back to the start.
                if (StageUpdate.GetMainPlayerVC() is not { LockInput: false } moved) return false;
                moved.vLastMovePt = new(line.Number(1), line.Number(2), 0);
                moved.Controller.SetLogicPosition(new(moved.vLastMovePt));
                GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_CAMERA_FOCUS, new EventManager.StageCameraFocus { bLock = true, bRightNow = true });
                return true;
            case "home":
                UIManager.Instance.GoHome();
                return true;
            case "film": return Film(line);
            case "pose":
                if (StageUpdate.GetMainPlayerVC() is not { } shown) return false;
                if (line[1] == "wins") shown.SetWinPose(null);
                else if (line[1] == "leaves") shown.SetTeleportOutPose();
                else if (line[1] == "comes") shown.TeleportIn();
                else throw line.Fault($"\"{line[1]}\" is no pose: a hero comes, wins or leaves");
                return true;
            case "away":
                AppEvents.Pause(true);
                AppEvents.Pause(false);
                return true;
            case "date":
                DateTime date = DateTime.Parse(line[1], CultureInfo.InvariantCulture);
                WallClock.Set(line[1].Contains('T') ? date : date.AddHours(12));
                return true;
            case "board":
                OpenBoard(true);
                return true;
            case "intro":
                servers?.StartsAtHome = false;
                return true;
            case "hero":
                int hero = int.Parse(line[1], CultureInfo.InvariantCulture);
                if (!Net.dicCharacter.ContainsKey(hero)) Give(line, RewardType.Character, hero, 1);
                if (Net.playerInfo.netPlayerInfo!.StandbyChara == hero) return true;
                if (_wanted != hero) VarnoGameManager.Instance.CharacterStandby(_wanted = hero, () => _wanted = 0);
                return false;
            case "wield":
                int weapon = int.Parse(line[1], CultureInfo.InvariantCulture);
                if (!Net.dicWeapon.ContainsKey(weapon)) Give(line, RewardType.Weapon, weapon, 1);
                Net.Send(new WeaponWieldReq { WeaponID = weapon, WieldPart = 1 }, _ => { });
                return true;
            case "strike": return TakeStrike(line, (int)line.Number(1));
            case "give":
                RewardType type = line[1] == "hero" ? RewardType.Character : Enum.TryParse(line[1], ignoreCase: true, out RewardType named) ? named : throw line.Fault($"there is no kind of reward \"{line[1]}\"");
                if (line[2] == "all" && type == RewardType.Character)
                    foreach (CHARACTER_TABLE anybody in Data.CHARACTER_TABLE_DICT.Values.Where(row => row.n_ENABLE_FLAG != 0)) Give(line, type, anybody.n_ID, 1);
                else Give(line, type, (int)line.Number(2), line.Count > 3 ? (int)line.Number(3) : 1);
                return true;
            case "level":
                // A level begins where the one below it ends.
                if (!Data.EXP_TABLE_DICT.TryGetValue((int)line.Number(1) - 1, out EXP_TABLE? below)) throw line.Fault($"there is no level {line[1]}");
                Give(line, RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, below.n_TOTAL_RANKEXP - (Net.playerInfo.netPlayerInfo?.Exp ?? 0));
                GenericEventManager.Instance.NotifyEvent(EventManager.ID.PLAYER_LEVEL_UP);
                return true;
            case "lesson":
                // The server knows that it is done; until the game ends, the player has forgotten it. After a stage there is room for one.
                TutorialUI.CheckTutorialStageEnd(0, () => { });
                Net.TutorialList.Remove((int)line.Number(1));
                TutorialUI.CheckTutorialTriggerName("UI_Hometop");
                return TutorialUI.IsTutorialing();
            case "guild":
                if (!GuildSystem.Instance.HasGuild)
                {
                    if (!_founds) GuildSystem.Instance.ReqCreateGuild("The Menders", "", "", 0, 0, 0, 0);
                    return !(_founds = true);
                }
                if (servers is null) throw line.Fault("only the local server gives things away");
                servers.Enrich(GameServerService.Instance.ServiceToken, (int)line.Number(1), line.Count > 2 ? (int)line.Number(2) : 0);
                GuildSystem.Instance.ReqGetGuildInfo(false);
                return true;
            case "language":
                LocalizationManager.Instance.ChooseLanguage(TourTexts.Language(line[1]) ?? throw line.Fault($"there is no language \"{line[1]}\""));
                return true;
            default: return null;
        }
    }

    /// <summary>A day at home begins with its presents, which would come over whatever opens before them. Whoever opens something has taken them.</summary>
    private static bool HasArrived()
    {
        if (!VarnoSceneManager.Instance.IsActiveScene(VarnoSceneManager.SCENE_NAME_HOMETOP)) return true;
        if (UIManager.Instance.LastUI is LoginBonusUI present)
        {
            present.OnClickCloseBtn();
            return false;
        }
        return !GameServerService.Instance.DayChange && UIManager.Instance.LastUI is not null && !UIManager.Instance.IsLoading;
    }

    /// <summary>Moments of whatever the hero does now, or of the middle of a screen. Whoever still loads is waited for.</summary>
    private bool Film(TextLine line)
    {
        int moments = (int)line.Number(2), apart = (int)line.Number(3);
        if (_filmed == moments * apart)
        {
            _film!.Save(Path.Combine(shots, line[1] + ".png"));
            (_film, _filmed) = (null, 0);
            return true;
        }
        Vector3 middle = new(Screen.Width / 2f, Screen.Height / 2f, 0);
        if (!VarnoSceneManager.Instance.IsActiveScene(VarnoSceneManager.SCENE_NAME_HOMETOP))
        {
            if (UIManager.Instance.IsLoading || VarnoSceneManager.Instance.IsLoading || StageUpdate.GetMainPlayerVC() is not { } hero || VarnoSceneManager.Instance.MainCamera is not { } camera) return false;
            middle = camera.WorldToScreen(hero.Transform.Position + Vector3.UnitY);
        }
        _film ??= new(moments, line.Count > 4 ? (int)line.Number(4) : 240);
        if (_filmed++ % apart == 0) _film.Take(new(middle.X, middle.Y));
        return false;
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

    private static STAGE_TABLE Stage(TextLine line) => Data.STAGE_TABLE_DICT.GetValueOrDefault((int)line.Number(1)) ?? throw line.Fault($"there is no stage {line[1]}");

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
