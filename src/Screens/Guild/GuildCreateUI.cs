using Varno.Game.Guild;
using Varno.Screens.Account;

namespace Varno.Screens.Guild;

/// <summary>Founds a guild.</summary>
public sealed class GuildCreateUI : VarnoUIBase
{
    [Bound] private CommonGuildBadge _guildBadge = null!;
    [Bound] private InputField _inputGuildName = null!, _inputGuildDesc = null!, _inputGuildAnnounce = null!;
    [Bound] private PanelPowerDemandHelper _powerDemand = null!;
    [Bound] private Toggle _toggleFreeJoin = null!;
    [Bound] private Text _textNote = null!, _textCreateCost = null!;

    private static GuildSystem Guild => GuildSystem.Instance;

    protected override void OnEnabled() => this.Hear(Guild.OnCreateGuildEvent, OnCreateGuildEvent);

    public override void Setup()
    {
        _powerDemand.Setup(0, VarnoConst.GUILD_POWER_MAX);
        _textNote.Value = Texts.GetStr("GUILD_FOUND_NOTE", VarnoConst.GUILD_FOUND_LEVEL, VarnoConst.GUILD_FOUND_GEM);
        _textCreateCost.Value = $"×{VarnoConst.GUILD_FOUND_GEM}";
        _guildBadge.Setup(0, 0);
        _inputGuildName.Changed.Add(name => _guildBadge.Lettering = name);
    }

    public void OnClickSubmitBtn()
    {
        if (!GuildNames.IsFit(_inputGuildName.Value)) return;
        GuildNames.Mask(_inputGuildAnnounce);
        GuildNames.Mask(_inputGuildDesc);
        GuildNames.Pay("GUILD_FOUND", "GUILD_FOUND_PROMPT", VarnoConst.GUILD_FOUND_GEM, () => Guild.ReqCreateGuild(_inputGuildName.Value, _inputGuildDesc.Value, _inputGuildAnnounce.Value,
            _guildBadge.BadgeIndex, CommonGuildBadge.BadgeColor, (int)(_toggleFreeJoin.IsOn ? GuildApplyType.Free : GuildApplyType.Apply), _powerDemand.Value));
    }

    public void OnClickEditBadgeBtn() => UI.Open(GuildBadgeEditorUI.Id, editor =>
    {
        editor.OnConfirmEvent += (badge, _) => _guildBadge.BadgeIndex = badge;
        editor.Setup(_guildBadge.BadgeIndex, CommonGuildBadge.BadgeColor, isCreate: true);
    });

    private void OnCreateGuildEvent(Code code)
    {
        if (code == Code.GUILD_LEAVE_COOLING_FAIL) CommonUIHelper.ShowCommonTipUI(Texts.GetStr("GUILD_SETUP_WARN1", VarnoConst.GUILD_INVITE_TIME), false);
        if (code != Code.GUILD_CREATE_SUCCESS) return;
        CloseSE = SystemSE.NONE;
        if (Guild.GuildInfoCache is not null) OnClickCloseBtn();
    }
}

/// <summary>What players may write on a guild's flag and board, and what that costs.</summary>
internal static class GuildNames
{
    /// <summary>Tells the player what is wrong with a name.</summary>
    public static bool IsFit(string name)
    {
        string? fault = name.All(static c => char.IsWhiteSpace(c) || TypingRules.IsUnseen(c)) ? "GUILD_NAME_ERROR" : VarnoDataReader.Instance.IsContainForbiddenName(name, true) ? "NAME_ERROR" : null;
        if (fault is not null) CommonUIHelper.ShowCommonTipUI(fault);
        return fault is null;
    }

    /// <summary>Texts are never refused: what nobody should read is covered.</summary>
    public static string Mask(InputField input)
    {
        string text = input.Value;
        VarnoDataReader.Instance.BlurChatMessage(ref text);
        return input.Value = text;
    }

    /// <summary>Asks before crystals are spent. The text names the price.</summary>
    public static void Pay(string verb, string question, int price, Action pay) =>
        CommonConsumeMsgUI.Ask(Texts.GetStr(verb), Texts.GetStr(question, price), Texts.GetStr(verb), Texts.GetStr("COMMON_CANCEL"), price, pay);
}
