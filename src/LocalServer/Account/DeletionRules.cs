using Varno.LocalServer.Guilds;

namespace Varno.LocalServer.Account;

/// <summary>Forgets whoever wants to be forgotten.</summary>
internal sealed class DeletionRules : AnswerRules
{
    /// <summary>Nobody leaves a guild without a leader, nor in the middle of its siege. The desk does the rest once this is kept.</summary>
    public DeleteAccountRes Answer(DeleteAccountReq _, Call call)
    {
        string player = call.Player.Id;
        if (call.Guilds.Of(player) is { } guild)
        {
            if (guild.Leader.MemberId == player) return new() { Code = (int)Code.LOGIN_DELETE_ACCOUNT_GUILD_LEADER };
            if (!GuildRules.IsAtPeace(call)) return new() { Code = (int)Code.LOGIN_DELETE_ACCOUNT_NOT_IOS };
            GuildRules.Leave(call.Guilds, guild, player);
        }
        call.Guilds.All.ForEach(g => g.Forget(player));
        call.Forget();
        return new() { Code = (int)Code.LOGIN_DELETE_ACCOUNT_SUCCESS };
    }
}
