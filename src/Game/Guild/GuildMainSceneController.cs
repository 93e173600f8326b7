using Varno.Game.Friends;
using Varno.Game.Tutorial;

namespace Varno.Game.Guild;

/// <summary>The guild's square: its houses, which grow with the guild, and the ways into them. It lies over the home scene for as long as the player is there.</summary>
public sealed class GuildMainSceneController : VarnoSceneController
{
    public enum BuildingType { Lobby, GuildBoss, PowerTower, Wanted }

    private const string Growing = "fx_guild_building_levelup", Coming = "fx_guild_building_showup";
    private const float GrowTime = 0.5f, MoveTime = 0.57f, FadeOut = 0.5f;
    /// <summary>The square is as wide as the screen. Where that is wider than 16:9, the houses keep their size, and the picture behind them grows from the pavement up. Higher ones begin with the picture's foot and show more sky.</summary>
    private const float HalfWidth = 8, Usual = 16f / 9, Pavement = -2.46f, Foot = -6.5f;
    /// <summary>How near the camera comes to a house on the way in.</summary>
    private static readonly Vector3 Doorstep = new(0, 1.5f, -11);

    [Bound] private Camera _modelCamera = null!;
    [Bound] private GuildMainSceneNPCController _npcController = null!;
    /// <summary>In the order of their kinds.</summary>
    [Bound] private Transform[] houses = [];
    [Bound] private Transform square = null!;

    private Vector3 _eye;
    private (int, int) _screen;
    private IGuildSquareScreen? _page;
    private readonly HashSet<int> _taught = [];
    private bool _isTeaching;

    /// <summary>In this order they come to light.</summary>
    private static readonly BuildingType[] InOrder = [BuildingType.Lobby, BuildingType.GuildBoss, BuildingType.Wanted, BuildingType.PowerTower];

    private static GuildSystem Guild => GuildSystem.Instance;

    public Camera Camera => _modelCamera;
    public SceneObject HouseOf(BuildingType which) => houses[(int)which].SceneObject;

    protected override void OnEnabled()
    {
        _eye = _modelCamera.Transform.LocalPosition;
        Guild.MainSceneController = this;
        this.Hear(Guild.OnGuildRisenEvent, RefreshCityModel);
        UntilOff(() => Guild.MainSceneController = null);
    }

    protected override void SceneInit()
    {
        if (_page is not null || !VarnoSceneManager.Instance.IsActiveScene(VarnoSceneManager.SCENE_NAME_GUILD_MAIN)) return;
        FxManager.Instance.PreloadFx(Growing, houses.Length);
        FxManager.Instance.PreloadFx(Coming, 1);
        VarnoCommunityManager.Instance.UpdatePlayerHUD();
        Guild.RenewHUD([.. Guild.MemberInfoListCache.Select(m => m.MemberId)], () => _npcController.Begin());
        UI.Open(GuildScreens.Square, page =>
        {
            _page = page;
            page.Setup(this);
            RefreshCityModel();
        }, closed: () => Guild.CloseGuildLobbyScene(null));
    }

    /// <summary>The window may change its shape at any time.</summary>
    protected override void OnFrame()
    {
        if (_screen == (Screen.Width, Screen.Height)) return;
        _screen = (Screen.Width, Screen.Height);
        float shape = Screen.Width / (float)Screen.Height, wider = MathF.Max(1, shape / Usual);
        float half = HalfWidth * wider / shape / -_eye.Z;
        _modelCamera.FieldOfView = 2 * MathF.Atan(half) * 180 / MathF.PI;
        _eye.Y = MathF.Max(0, half * (square.LocalPosition.Z - _eye.Z) + Foot);
        _modelCamera.Transform.LocalPosition = _eye;
        square.LocalScale = new(wider);
        square.LocalPosition = square.LocalPosition with { Y = Pavement * (1 - wider) };
    }

    /// <summary>
    /// Shows the houses as they are at the guild's rank. What has grown since the player's last look grows before his eyes. On the first visit there is a lesson first; then one house
    /// after the other comes to light, each with a lesson of its own. What happens behind a page waits until it closes.
    /// </summary>
    public void RefreshCityModel()
    {
        if (_isTeaching || !_modelCamera.ComponentEnabled || _page is VarnoUIBase { HasOpened: true, IsVisible: false } || Guild.GuildSetting is not { } now || Guild.GuildInfoCache is not { } guild) return;
        if (!GuildSetting.TryGetSettingByGuildRank(Guild.GuildRankRead, out GuildSetting? seen, false)) seen = now;
        List<GuildTutorialInfo> lessons = Guild.TutorialInfoList.FindAll(lesson => !_taught.Contains(lesson.TutorialID) && !PlayerHelper.Instance.TutorialDone(lesson.TutorialID));
        GuildTutorialInfo? next = lessons.Find(lesson => lesson.IsMain);
        // Nobody is taught while he goes up to a door.
        bool isThere = !GuildUIHelper.IsStateLocked, hasGrown = false;
        foreach (BuildingType which in InOrder)
        {
            (Transform house, string look, bool isLater) = (houses[(int)which], ModelOf(now, which), next is not null);
            next ??= lessons.Find(lesson => lesson.IsOf(look));
            bool stands = next is null || which is BuildingType.Lobby or BuildingType.GuildBoss, comes = !stands && !isLater && isThere;
            ShowHouse(which, stands);
            hasGrown |= Show(house, look, comes ? look : ModelOf(seen, which));
            if (!comes) continue;
            FxManager.Instance.Play(Coming, house.Position, Quaternion.Identity);
            Tweens.Call(this, GrowTime, () => ShowHouse(which, true));
        }
        if (next is not null && isThere) Teach(next);
        if (Guild.GuildRankRead >= guild.Rank) return;
        if (!hasGrown && next is null) UI.Open(TipResultUI.Id, tip => tip.Setup(Texts.GetStr("GUILD_LEVELUP_BULLETIN", GuildSystem.GetGuildRankString(guild.Rank))));
        Guild.ReqSetGuildRankRead();
    }

    private void ShowHouse(BuildingType which, bool isThere)
    {
        HouseOf(which).IsOn = isThere;
        _page?.ShowDoor(which, isThere);
    }

    /// <summary>Each lesson is tried once a visit.</summary>
    private void Teach(GuildTutorialInfo lesson)
    {
        _taught.Add(lesson.TutorialID);
        _isTeaching = true;
        UIManager.Instance.Block(true);
        Tweens.Call(this, GrowTime, () =>
        {
            UIManager.Instance.Block(false);
            TutorialUI.CheckTutorialID(lesson.TutorialID, () =>
            {
                _isTeaching = false;
                if (Exists(this)) RefreshCityModel();
            });
        });
    }

    private static string ModelOf(GuildSetting rank, BuildingType which) => which switch
    {
        BuildingType.Lobby => rank.ModelNameLobby,
        BuildingType.GuildBoss => rank.ModelNameGuildBoss,
        BuildingType.PowerTower => rank.ModelNamePowerTower,
        _ => rank.ModelNameWanted,
    };

    /// <returns>Whether it grows.</returns>
    private bool Show(Transform house, string look, string before)
    {
        bool grows = look != before && house.Find(look) is not null && house.Find(before) is not null;
        Take(grows ? before : look);
        if (!grows) return false;
        FxManager.Instance.Play(Growing, house.Position, Quaternion.Identity);
        Tweens.Call(this, GrowTime, () => Take(look));
        return true;

        void Take(string name)
        {
            for (int i = 0; i < house.ChildCount; i++) house.Child(i).SceneObject.IsOn = house.Child(i).SceneObject.Name == name;
        }
    }

    public void OnClickGuildLobbyBtn() => Enter(BuildingType.Lobby, GuildScreens.Hall, (got, failed) =>
    {
        Guild.OnGetMemberInfoListEvent.Add(Hear);
        // No answer may come at all: the door doesn't wait for the next list that somebody asks for.
        Guild.ReqGetMemberInfoList(() =>
        {
            Guild.OnGetMemberInfoListEvent.Remove(Hear);
            failed();
        });

        void Hear(Code code)
        {
            if (code != Code.GUILD_GET_GUILD_MEMBER_LIST_SUCCESS) return;
            Guild.OnGetMemberInfoListEvent.Remove(Hear);
            got();
        }
    });

    public void OnClickPowerTowerBtn() => Enter(BuildingType.PowerTower, GuildScreens.Chimney, (got, failed) =>
        PowerTowerSystem.Instance.ReqGetPowerPillarInfo(() => PowerTowerSystem.Instance.ReqGetOreInfo(got, failed), failed));

    public void OnClickWantedBtn() => TriggerWantedBtnAction(false);
    public void OnClickGuildBossBtn() => TriggerGuildBossBtnAction(false);

    /// <summary>Opens the way to the errands, at once if asked.</summary>
    public void TriggerWantedBtnAction(bool isDirect) => Enter(BuildingType.Wanted, GuildScreens.Errands, WantedSystem.Instance.ReqRetrieveWantedInfo, isDirect);

    /// <summary>Opens the way to the siege, at once if asked.</summary>
    public void TriggerGuildBossBtnAction(bool isDirect) => Enter(BuildingType.GuildBoss, GuildScreens.Siege, (got, failed) => CrusadeSystem.Instance.RetrieveCrusadeInfo(() =>
    {
        if (CrusadeSystem.Instance.HasEvent) got();
        else failed();
    }, failed), isDirect);

    /// <summary>Fetches what a house shows, goes up to its door while the screen turns dark, and opens its page there.</summary>
    private void Enter(BuildingType which, ScreenId screen, Action<Action, Action> ask, bool isDirect = false)
    {
        if (!isDirect) VarnoUIBase.PlayUISE(SystemSE.CURSOR);
        // Nobody walks up to a door that isn't there yet.
        if (!UI.Has(screen))
        {
            UI.Open(screen);
            return;
        }
        UIManager.Instance.Block(true);
        GuildUIHelper.LockState(() => ask(() =>
        {
            if (isDirect) Open(screen);
            else
            {
                Transform eye = _modelCamera.Transform;
                Tweens.Value(_modelCamera, eye.LocalPosition, houses[(int)which].LocalPosition + Doorstep, MoveTime, (Vector3 place) => eye.LocalPosition = place).With(Ease.QuadIn);
                GuildUIHelper.OpenLoadingUI(() => Open(screen), MoveTime);
            }
        }, Unlock));
    }

    private void Open(ScreenId screen)
    {
        if (Guild.HasGuild) Show(screen);
        // Sent away on the way in: the player hears of it now.
        else GuildUIHelper.CloseLoadingUI(Unlock, FadeOut);
    }

    private void Show(ScreenId screen) => UI.Open(new ScreenId<VarnoUIBase>(screen.Layout), page =>
    {
        page.Setup();
        SetRender(false);
        Tweens.CancelOwner(_modelCamera);
        _modelCamera.Transform.LocalPosition = _eye;
        GuildUIHelper.CloseLoadingUI(Unlock, FadeOut);
    }, closed: () =>
    {
        if (!Exists(this) || !Guild.HasGuild) return;
        SetRender(true);
        RefreshCityModel();
    });

    private static void Unlock()
    {
        GuildUIHelper.UnlockState();
        UIManager.Instance.Block(false);
    }

    /// <summary>Pages cover the square; nobody needs to draw it meanwhile.</summary>
    private void SetRender(bool isSeen)
    {
        _modelCamera.ComponentEnabled = isSeen;
        _npcController.IsPaused = !isSeen;
    }
}
