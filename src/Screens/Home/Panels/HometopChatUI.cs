using System.Globalization;
using System.Text.RegularExpressions;
using Varno.Game.Friends;
using Varno.Game.Guild;

namespace Varno.Screens.Home;

/// <summary>The last lines of the chat.</summary>
public sealed partial class HometopChatUI : Component
{
    private const int Lines = 3;
    private const float Height = 64, Edge = 26;
    /// <summary>By channel; those beyond are not shown here.</summary>
    private static readonly string[] channelColor = ["#F9F1E4", "#F5A47C", "#38E8C8", "#F6C34E", "#8FE0B8", "#9FD4FF", "#C9A2FF"];
    private static readonly string[] _channelTitle =
        ["", "CHANNEL_TYPE_SYSTEM", "CHANNEL_TYPE_WORLD", "CHANNEL_TYPE_SERVER", "CHANNEL_TYPE_GUILD", "CHANNEL_TYPE_TEAM", "CHANNEL_TYPE_SQUAD"];

    [TemplateField] public List<ChatChannel> channelFilter = [];

    private readonly List<(string Sender, ChatChannel Channel, MessageStruct Said)> messageList = [];
    private Language _language = Now;

    private static Language Now => LocalizationScriptableObject.Instance.m_Language;

    /// <summary>How high the bar may become; a single line always has its place.</summary>
    public float Room
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            RefreshMessage();
        }
    } = 138;

    private float Tallest => MathF.Max(Height, Room) - Edge;

    protected override void OnStarted()
    {
        this.HearAlways<SocketChatLogInfo>(EventManager.ID.SOCKET_NOTIFY_NEW_CHATMESSAGE, OnSocketNotifyNewChatMessage);
        this.HearAlways(EventManager.ID.UPDATE_TOPBAR_DATA, FollowLanguage);
        this.HearAlways<bool>(EventManager.ID.GUILD_ID_CHANGED, _ => RefreshMessage());
        FindTalk();
        RefreshMessage();
    }

    /// <summary>Whoever comes home finds where the talk was.</summary>
    private void FindTalk()
    {
        if (VarnoCommunityManager.Instance.dicChatLog.GetValueOrDefault(ChatChannel.ZoneChannel)?.FindLast(line => !FriendHelper.Instance.IsBlack(line.PlayerID)) is { } last) OnReceiveNewMessage(last.PlayerID, (ChatChannel)last.Channel, last.MessageInfo);
    }

    private void OnSocketNotifyNewChatMessage(SocketChatLogInfo log)
    {
        OnReceiveNewMessage(log.PlayerID, (ChatChannel)log.Channel, log.MessageInfo);
        RefreshMessage();
    }

    /// <summary>Adds a line, unless it comes from somebody blocked, from a channel that isn't shown, or is a sticker.</summary>
    public void OnReceiveNewMessage(string playerId, ChatChannel channel, string json)
    {
        if (FriendHelper.Instance.IsBlack(playerId) || !channelFilter.Contains(channel) || (uint)channel >= channelColor.Length) return;
        if (!JsonHelper.TryDeserialize(json, out MessageStruct? message) || message.EmotionIconID > 0 || message.EmotionPkgID > 0) return;
        messageList.Add((playerId, channel, message));
        if (messageList.Count > Lines) messageList.RemoveAt(0);
    }

    private static string Line(ChatChannel channel, MessageStruct message)
    {
        string said = Plain(message.RichText);
        VarnoDataReader.Instance.BlurChatMessage(ref said);
        return $"<color={channelColor[(int)channel]}>{Texts.GetStr(_channelTitle[(int)channel])}</color> {Texts.GetStr("CHARGE_ITEM_DESC", Plain(Player.NameOf(message.NickName)), said)}";
    }

    /// <summary>What others write is text: of sections for several languages ours stays, and marks don't change the look. Whatever else stands in brackets is meant to be read.</summary>
    private static string Plain(string written)
    {
        string ours = ((int)Now).ToString(CultureInfo.InvariantCulture);
        return Mark().Replace(Section().Replace(written, m => m.Groups[1].Value == ours ? m.Groups[2].Value : ""), "").Replace('<', '‹').ReplaceLineEndings(" ");
    }

    /// <summary>The bar grows with its lines, up to the buttons above it. Long messages leave no room for those before them, and end early.</summary>
    public void RefreshMessage()
    {
        // Whoever has left a guild hears no more of it, nor of those whom he has blocked.
        if (messageList.RemoveAll(line => line.Channel == ChatChannel.GuildChannel && !GuildSystem.Instance.HasGuild || FriendHelper.Instance.IsBlack(line.Sender)) > 0 && messageList.Count == 0) FindTalk();
        Text text = SceneObject.Get<Text>()!;
        int shown = messageList.Count;
        for (text.Value = All(); shown > 1 && text.PreferredSize.Y > Tallest; text.Value = All()) shown--;
        // Thai letters need more height than one line has here.
        float room = MathF.Max(Tallest, text.Preferred(0).Y);
        for (string last = text.Value; last.Length > 0 && text.PreferredSize.Y > room; text.Value = last + "…") last = last[..^1].TrimEnd(' ', '.', '。');
        var bar = (RectTransform)Transform.Parent!;
        bar.SizeDelta = bar.SizeDelta with { Y = MathF.Max(Height, text.PreferredSize.Y + Edge) };

        // Until somebody speaks it only says who would.
        string All() => messageList.Count == 0 ? $"<color={channelColor[(int)ChatChannel.ZoneChannel]}>{Texts.GetStr(_channelTitle[(int)ChatChannel.ZoneChannel])}</color>"
            : string.Join('\n', messageList.TakeLast(shown).Select(line => Line(line.Channel, line.Said)));
    }

    /// <summary>The neighbours say everything in all languages.</summary>
    private void FollowLanguage()
    {
        if (_language == Now) return;
        _language = Now;
        RefreshMessage();
    }

    [GeneratedRegex("<lang (\\d{1,2})>(.*?)</lang>", RegexOptions.Singleline)]
    private static partial Regex Section();
    [GeneratedRegex("</?(?:color|size|b|i|a|quad)(?:[= ][^<>]*)?>", RegexOptions.IgnoreCase)]
    private static partial Regex Mark();
}
