using Varno.Game.Events;
using Varno.Game.Mosaic;

namespace Varno.Screens.Mosaic;

/// <summary>A six-sided tile. One that is finished is pale, as everything that was mended.</summary>
public sealed class HexCell : Component
{
    private static readonly Color Finished = Color.Hex("F9F1E4"), Far = Color.Hex("8C86B4");
    private static readonly (string Icon, Color Glaze)[] Looks =
        [("unknown", Color.Hex("54519B")), ("blade", Color.Hex("D1495F")), ("look", Color.Hex("3F9AA8")), ("star", Color.Hex("35A57F")), ("gift", Color.Hex("9A62EE")), ("shield", Color.Hex("E8A83E"))];

    /// <summary>Above what a tile holds, the sign of its kind is small.</summary>
    private static readonly Vector2 SignPlace = new(0, 40);
    private const float SignSize = 0.6f;
    /// <summary>Seconds in which a tile lights up or goes dark.</summary>
    private const float LightTime = 0.2f;

    [Bound] private Image imgBg = null!, imgIcon = null!, imgReward = null!, imgMaskMoveable = null!, imgTempMove = null!, imgSelect = null!;
    [Bound] private Text textRewardAmount = null!;
    [Bound] private SceneObject playerInfoRect = null!;
    [Bound] private CommonIconBase holder = null!;

    private Action<HexCell>? _touched;

    public NetRecordGridCoordinateInfo Place { get; private set; } = new();
    public RECORDGRID_TABLE? Row { get; private set; }
    /// <summary>Who holds this guarded tile, and the value that has to be beaten.</summary>
    public NetRecordGridMapEventInfo? Holder { get; private set; }
    private NetRecordGridOtherPlayerInfo? HeldBy => Holder is null ? null : Mosaic.OtherPlayerList?.Find(p => p.PlayerID == Holder.PlayerID);

    private static DeepRecordHelper Mosaic => DeepRecordHelper.Instance;

    public RecordGridLatticeType Kind => (RecordGridLatticeType)(Row?.n_TYPE ?? 0);
    public bool IsFinished => Mosaic.IsPointFinished(Place.X, Place.Y);
    /// <summary>The steps that it takes; none once it is finished.</summary>
    public int Cost => IsFinished ? 0 : Row?.n_ACTION ?? 0;

    internal void Setup(NetRecordGridCoordinateInfo place, Action<HexCell> touched)
    {
        (Place, _touched, Row) = (place, touched, Data.RECORDGRID_TABLE_DICT.GetValueOrDefault(place.ID));
        imgIcon.Sprite = Theme.Picture("icons/" + IconOf(Kind));
        (string bundle, string picture) = ("", "");
        if (Prizes is not [var first, ..] || !VarnoGameManager.GetRewardSpritePath(first, ref bundle, ref picture)) return;
        (imgIcon.SceneObject.Rect!.AnchoredPosition, imgIcon.Transform.LocalScale) = (SignPlace, new(SignSize));
        imgReward.Load(bundle, picture, Color.White);
        textRewardAmount.Value = $"×{first.n_AMOUNT_MAX}";
    }

    internal static string IconOf(RecordGridLatticeType kind) => Looks.ElementAtOrDefault((int)kind).Icon ?? Looks[0].Icon;

    /// <summary>Shows what the tile is to whoever stands there now.</summary>
    internal void Show(bool isNear, bool isChosen, bool isPlanned)
    {
        bool isFinished = IsFinished;
        Color glaze = Looks.ElementAtOrDefault((int)Kind).Glaze;
        Light(imgBg, isFinished ? Finished : isNear ? glaze : Color.Lerp(glaze, Far, 0.55f) * new Color(0.62f, 0.62f, 0.72f));
        imgIcon.Color = isNear ? Color.White : Color.White.Fade(0.55f);
        Light(imgMaskMoveable, imgMaskMoveable.Color.Fade(isNear && !isChosen ? 1 : 0));
        imgSelect.Show(isChosen);
        imgTempMove.Show(isPlanned);
        Holder = isFinished ? null : Mosaic.MapInfo?.EventList.Find(e => e.X == Place.X && e.Y == Place.Y);
        NetRecordGridOtherPlayerInfo? who = HeldBy;
        playerInfoRect.IsOn = who is not null;
        imgIcon.Show(!isFinished && who is null);
        // Nobody reads what somebody stands on.
        bool isTaken = (Mosaic.OtherPlayerList ?? []).Select(p => p.CurrentPositionInfo).Append(HexGrid.Standing).Any(at => at.X == Place.X && at.Y == Place.Y);
        bool shows = !isFinished && textRewardAmount.Value.Length > 0 && !isTaken;
        imgReward.Show(shows);
        textRewardAmount.Show(shows);
        if (who is not null) HexPlayerCell.Draw(holder, who.CharacterID);
    }

    private static void Light(Image part, Color to)
    {
        Tweens.CancelOwner(part);
        if (part.Color != to) Tweens.Value(part, part.Color, to, LightTime, now => part.Color = now);
    }

    /// <summary>The value that the crew should have.</summary>
    public int Wanted => Holder?.Value ?? Row?.n_VALUE_Y ?? 0;

    public string Title => DeepRecordHelper.GetCellNameByLatticeType(Kind);

    /// <summary>How likely the crew wins, and what is asked for; then what there is to say.</summary>
    public string Tip()
    {
        if (Row is not { } row) return "";
        if (IsFinished) return Texts.GetStr("RECORD_WON_TIP");
        string text = HeldBy is { } who ? Texts.GetStr("RECORD_HELD", Player.NameOf(who.NickName)) : VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.RECORDTIP_TABLE_DICT, row.s_TITLE);
        if (Kind == RecordGridLatticeType.Ability) return $"{DeepRecordHelper.GetAbilityTip(row)}\n{text}";
        if (Kind == RecordGridLatticeType.Random) return text;
        int own = DeepRecordHelper.GetTeamVal(row);
        string crew = $"<color=#{Theme.Color(own < Wanted ? "copper" : "mint").ToHex()}>{own.Grouped()}</color>";
        return $"{DeepRecordHelper.SuccessRate(Wanted, own, Mosaic.PlayerInfo?.ExtraSuccessRate ?? 0)}\n{Texts.GetStr("RECORD_SCREEN_SUGGEST", Wanted.Grouped(), crew)}\n{text}";
    }

    /// <summary>What it still holds.</summary>
    public List<GACHA_TABLE> Prizes => IsFinished || Row is null ? [] : ExtendDataHelper.Instance.GetListGachaByGroup(Row.n_REWARD);

    public void OnClickCell() => _touched?.Invoke(this);
}

/// <summary>Somebody on the floor, by the first hero of the crew.</summary>
public sealed class HexPlayerCell : Component
{
    private const float StepTime = 0.22f;

    [Bound] private CommonIconBase playerIcon = null!;
    [Bound] private SceneObject imgframe = null!;

    public string PlayerId { get; private set; } = "";

    internal void Setup(string id, int hero, bool isOwn)
    {
        (PlayerId, imgframe.IsOn) = (id, isOwn);
        Draw(playerIcon, hero);
    }

    internal static void Draw(CommonIconBase icon, int hero)
    {
        icon.SetupCharacterForPlayerInfo(new CharacterInfo { netInfo = CommonIconBase.GetFakeCharacter(hero, 0) });     // others stand here too, so without red marks
        icon.EnableLevel(false, 0);
        icon.EnableIsPlayingBadge(false);
    }

    /// <summary>Goes to a place of the floor, or stands there at once.</summary>
    internal void Move(Vector2 to, bool atOnce)
    {
        RectTransform rect = SceneObject.Rect!;
        Tweens.CancelOwner(this);
        if (atOnce) rect.AnchoredPosition = to;
        else Tweens.Value(this, new Vector3(rect.AnchoredPosition, 0), new Vector3(to, 0), StepTime, (Vector3 at) => rect.AnchoredPosition = new(at.X, at.Y)).With(Ease.CubicOut);
    }
}
