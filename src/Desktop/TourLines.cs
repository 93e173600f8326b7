using System.Globalization;
using System.Numerics;
using Varno.Battle;
using Varno.Game;
using Varno.Game.Stages;
using Varno.LocalServer;
using Varno.Screens.LoginBonus;
using Varno.Screens.Title;
using Varno.Shared;

namespace Varno.Desktop;

/// <summary>Lines of tours that need the game: they go where no way leads yet, or only a long one, and change what happens there.</summary>
internal sealed class TourLines(Servers? servers, string assets, string shots = "")
{
    /// <summary>These wait until the player has logged in.</summary>
    private static readonly string[] NeedPlayer = ["stage", "lead", "hero", "wield", "strike", "give", "level", "guild"];

    private readonly TourGifts _gifts = new(servers);
    private Tourist? _tourist;
    private StageUpdate? _played;
    private bool _leaves;
    private FilmStrip? _film;
    private int _filmed;

    /// <summary>The board of a new day would lie over whatever a tour wants to see.</summary>
    public static void OpenBoard(bool opens) => Prefs.Set(GoltWebViewNotice.FLAG_NOTICE_NEVER_SHOWING_TODAY, opens ? 0 : 1);

    /// <summary>Called every frame until it answers true; null for a line that it doesn't know.</summary>
    public bool? Play(TextLine line) => NeedPlayer.Contains(line[0]) && Net.playerInfo.netPlayerInfo is null ? false : line[0] switch
    {
        "open" => Open(line),
        "enter" => Travel.To(line[1]),
        "stage" => Begin(Stage(line)),
        "lead" => Travel.Lead(Stage(line), servers),
        "play" => PlayStage(line),
        "fall" => Fall(),
        "beat" => Beat(),
        "move" => Move((int)line.Number(1)),
        "time" => LeaveTime(line.Number(1)),
        "put" => Put(line.Number(1), line.Number(2)),
        // A page that still opens would come after it.
        "home" => !UIManager.Instance.bLockTutorial && Done(UIManager.Instance.GoHome),
        "film" => Film(line),
        "pose" => Pose(line),
        "away" => Done(static () => { AppEvents.Pause(true); AppEvents.Pause(false); }),
        "date" => SetDate(line[1]),
        "board" => Done(static () => OpenBoard(true)),
        "intro" => Done(() => servers?.StartsAtHome = false),
        "language" => Done(() => LocalizationManager.Instance.ChooseLanguage(TourTexts.Language(line[1]) ?? throw line.Fault($"there is no language \"{line[1]}\""))),
        _ => _gifts.Play(line),
    };

    private static bool Done(Action does)
    {
        does();
        return true;
    }

    private static bool Open(TextLine line)
    {
        if (!HasArrived()) return false;
        UI.Open(new ScreenId<VarnoUIBase>(line[1]), screen => ScreenSetup.Call(screen, line.Words[2..]));
        return true;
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

    /// <summary>Whoever is in a stage goes home first.</summary>
    private bool Begin(STAGE_TABLE stage)
    {
        if (StageResManager.GetStageUpdate() is not null)
        {
            _leaves |= Travel.To(VarnoSceneManager.SCENE_NAME_HOMETOP);
            return false;
        }
        if (_leaves && !HasArrived()) return false;
        _leaves = false;
        return Travel.To(stage, servers);
    }

    /// <summary>He remembers what he has tried in a stage when several lines let him play it.</summary>
    private bool PlayStage(TextLine line)
    {
        if (_tourist is null || _played != StageResManager.GetStageUpdate()) (_tourist, _played) = (new(assets), StageResManager.GetStageUpdate());
        return _tourist.Go(line.Count > 1 && line[1] != "within" ? line.Number(1) : float.MaxValue);
    }

    /// <summary>In a duel nothing fells whoever has only just come: his rival may not see him yet, and would never hear of it.</summary>
    private static bool Fall()
    {
        if (StageUpdate.GetMainPlayerVC() is not { } hero || StageRun.Current.IsPvp && hero.IsUnBreak()) return false;
        hero.Hurt(new() { dmg = hero.MaxHp * 100 });
        return hero.Hp <= 0;
    }

    /// <summary>In his entrance nobody falls, and nobody does what he is told.</summary>
    private static EnemyControllerBase[] Wardens => [.. Fight.Now.Foes.Select(static foe => foe.mEnemy).Where(static foe => foe is { IsBoss: true, AllowAutoAim: true, Activate: true })!];

    private static bool Beat()
    {
        EnemyControllerBase[] wardens = Wardens;
        foreach (EnemyControllerBase warden in wardens) warden.Kill();
        return wardens.Length > 0;
    }

    private static bool Move(int move)
    {
        if (Wardens is not [var warden, ..] || StageUpdate.GetMainPlayerVC() is not { } prey) return false;
        (warden.Target, warden.TargetPos) = (prey, prey.Controller.LogicPosition);
        warden.UpdateStatus(move, "", null);
        return true;
    }

    private static bool LeaveTime(float seconds)
    {
        if (BattleInfoUI.Instance is not { } hud || StageUpdate.GetMainPlayerVC() is null) return false;
        STAGE_TABLE row = StageHelper.Instance.LastStage!;
        row.n_TIME = (int)MathF.Ceiling(seconds);
        hud.ShowStageCountDownTime(row.n_TIME - seconds);
        return true;
    }

    /// <summary>Whoever still arrives would be put back to the start.</summary>
    private static bool Put(float x, float y)
    {
        if (StageUpdate.GetMainPlayerVC() is not { LockInput: false } hero) return false;
        hero.vLastMovePt = new(x, y, 0);
        hero.Legs.SetLogicPosition(new(hero.vLastMovePt));
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_CAMERA_FOCUS, new EventManager.StageCameraFocus { bLock = true, bRightNow = true });
        return true;
    }

    private static bool Pose(TextLine line)
    {
        if (StageUpdate.GetMainPlayerVC() is not { } hero) return false;
        if (line[1] == "wins") hero.SetWinPose(null);
        else if (line[1] == "leaves") hero.SetTeleportOutPose();
        else if (line[1] == "comes") hero.TeleportIn();
        else throw line.Fault($"\"{line[1]}\" is no pose: a hero comes, wins or leaves");
        return true;
    }

    private static bool SetDate(string day)
    {
        DateTime date = DateTime.Parse(day, CultureInfo.InvariantCulture);
        WallClock.Set(day.Contains('T') ? date : date.AddHours(12));
        return true;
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

    private static STAGE_TABLE Stage(TextLine line) => Data.STAGE_TABLE_DICT.GetValueOrDefault((int)line.Number(1)) ?? throw line.Fault($"there is no stage {line[1]}");
}
