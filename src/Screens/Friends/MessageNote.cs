using System.Globalization;
using Varno.Game.Friends;
using Varno.Game.Guild;

namespace Varno.Screens.Friends;

/// <summary>A line of the chat: another player's, the player's own, or the town's. It is as high as what it says.</summary>
public sealed class MessageNote : Component, ILoopCell
{
    private const float NameHeight = 48, StickerSize = 200, TextRoom = 44, WidestText = 1000;

    private enum Side { Other, Own, Town }

    [Bound] private SceneObject[] _UseLR = [];
    /// <summary>The place of what is said, a bubble or a sticker, with the time beside it.</summary>
    [Bound] private RectTransform[] _UseMsgLR = [];
    /// <summary>Only the players' lines can be stickers.</summary>
    [Bound] private SceneObject[] _BubbleLR = [];
    [Bound] private Text[] _MessageTextLR = [], _DateTimeLR = [];
    [Bound] private Image[] _EmotionImgLR = [];
    [Bound] private Text _UserName = null!, _guildName = null!;
    [Bound] private PlayerIconBase _UserIcon = null!;
    [Bound] private CommonSignBase SignObject = null!;
    /// <summary>Whoever wears no sign has no gap behind his name.</summary>
    [Bound] private SceneObject signPlace = null!;
    [Bound] private CommonGuildBadge _guildBadge = null!;
    [Bound] private GuildPrivilegeHelper _guildPrivilege = null!;
    private VarnoChatText _SystemMsg => _MessageTextLR[(int)Side.Town].SceneObject.GetOrAdd<VarnoChatText>();

    private int m_idx;
    private ChannelUI? parentChannelUI;

    /// <summary>The town's links are named by rows of the table of ways.</summary>
    protected override void OnCreated() => _SystemMsg.onHrefClick += way =>
    {
        if (int.TryParse(way, NumberStyles.None, CultureInfo.InvariantCulture, out int row)) UILinkHelper.LoadUI(row);
    };

    public void ScrollCellIndex(int p_idx)
    {
        parentChannelUI ??= SceneObject.GetAbove<ChannelUI>(includeOff: true)!;
        m_idx = p_idx;
        SocketChatLogInfo line = parentChannelUI.SocketChatLogCache[p_idx];
        if (!JsonHelper.TryDeserialize(line.MessageInfo, out MessageStruct? message)) message = new() { RichText = "…" };
        Side side = line.PlayerID.Length == 0 ? Side.Town : Player.CheckPlayerIsSelf(line.PlayerID) ? Side.Own : Side.Other;
        for (int i = 0; i < _UseLR.Length; i++) _UseLR[i].IsOn = i == (int)side;
        _DateTimeLR[(int)side].Value = TimeOf(line);
        if (side == Side.Other) ShowSpeaker(line.PlayerID, message.NickName);
        float height = side == Side.Other ? NameHeight : 0;
        SceneObject.Rect!.SizeDelta = SceneObject.Rect.SizeDelta with { Y = height + ShowWords(side, message) };
    }

    /// <summary>Returns how much room they take.</summary>
    private float ShowWords(Side side, MessageStruct message)
    {
        int at = (int)side;
        bool isSticker = side != Side.Town && message.EmotionPkgID > 0 && message.EmotionIconID > 0;
        if (side != Side.Town)
        {
            _BubbleLR[at].IsOn = !isSticker;
            _EmotionImgLR[at].Show(isSticker);
        }
        if (isSticker)
        {
            AssetBundleScriptableObject names = AssetBundleScriptableObject.Instance;
            _EmotionImgLR[at].Load(names.GetEmotionPkgBundle(message.EmotionPkgID), names.GetEmotionTextureName(message.EmotionPkgID, message.EmotionIconID), Color.White);
            _UseMsgLR[at].SizeDelta = new(StickerSize);
            return StickerSize;
        }
        Text text = _MessageTextLR[at];
        if (side == Side.Town) _SystemMsg.Text = message.RichText;
        else
        {
            // Players write letters and no marks.
            string said = VarnoChatText.ProgLanguage(message.RichText);
            VarnoDataReader.Instance.BlurChatMessage(ref said);
            text.Value = said;
        }
        float width = MathF.Ceiling(MathF.Min(text.Preferred(0).X, WidestText)) + 1, height = text.Preferred(width).Y + TextRoom;
        _UseMsgLR[at].SizeDelta = new(width + 2 * TextRoom, height);
        return height;
    }

    private void ShowSpeaker(string id, string nickname)
    {
        SocketPlayerHUD player = PlayerSummary.Of(id);
        _UserName.Value = Player.NameOf(nickname);
        _UserIcon.Setup(player.m_IconNumber, OnClickCharacterIcon);
        signPlace.IsOn = player.m_TitleNumber > 0;
        SignObject.SetupSign(player.m_TitleNumber);
        VarnoCommunityManager community = VarnoCommunityManager.Instance;
        bool isKnown = community.SocketGuildMemberInfoCache.TryGetValue(id, out SocketGuildMemberInfo? member) && community.SocketGuildInfoCache.ContainsKey(member.GuildId);
        _guildBadge.SceneObject.IsOn = _guildName.SceneObject.IsOn = _guildPrivilege.SceneObject.IsOn =
            isKnown && GuildUIHelper.SetCommunitySocketGuildInfo(id, _guildBadge, _guildName, _guildPrivilege);
    }

    /// <summary>Today's lines need no date.</summary>
    private static string TimeOf(SocketChatLogInfo line)
    {
        DateTime time = line.UpdateTime.ToLocalTime();
        return time.Date == VarnoGameManager.Instance.ServerTimeNowUTC.ToLocalTime().Date ? time.ToClockString() : time.ToFullDateString();
    }

    public void OnClickCharacterIcon() =>
        UI.Open(CommonSubMenuUI.Id, menu => menu.Setup(parentChannelUI!.SocketChatLogCache[m_idx].PlayerID, _UserIcon.Transform.Position));
}
