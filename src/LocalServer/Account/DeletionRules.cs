using Varno.LocalServer.Guilds;

namespace Varno.LocalServer.Account;

/// <summary>Forgets whoever wants to be forgotten.</summary>
internal sealed class DeletionRules : AnswerRules
{
    /// <summary>Nobody leaves a guild without a leader, nor in the middle of its siege. The desk does the rest once this is kept.</summary>
    public DeleteAccountRes Answer(DeleteAccountReq _, Call call)
    {
        List<string> players = call.Store.Accounts.PlayersWith(call.Player.Id);
        (Guild Guild, string Player)[] left = [.. from player in players let guild = call.Guilds.Of(player) where guild is not null select (guild, player)];
        if (left.Any(l => l.Guild.Leader.MemberId == l.Player)) return new() { Code = (int)Code.LOGIN_DELETE_ACCOUNT_GUILD_LEADER };
        if (left.Length > 0 && !GuildRules.IsAtPeace(call)) return new() { Code = (int)Code.LOGIN_DELETE_ACCOUNT_NOT_IOS };
        foreach ((Guild guild, string player) in left) GuildRules.Leave(call.Guilds, guild, player);
        foreach (string player in players) call.Guilds.All.ForEach(g => g.Forget(player));
        call.Forget();
        return new() { Code = (int)Code.LOGIN_DELETE_ACCOUNT_SUCCESS };
    }
}
