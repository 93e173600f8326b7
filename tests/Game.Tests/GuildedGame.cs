/*
 * Brings a test to the point where its player leads a guild with the money and score asked for, by
 * signing in, reaching the founding level and creating the guild.
 */
using Varno.Game.Guild;

namespace Varno.Game.Tests;

/// <summary>A player who leads a guild.</summary>
public abstract class GuildedGame : ServedGame
{
    protected static GuildSystem Guild => GuildSystem.Instance;

    protected void FoundGuild(int money, int score)
    {
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[VarnoConst.GUILD_FOUND_LEVEL - 1].n_TOTAL_RANKEXP);
        Guild.ReqCreateGuild("Loose Bricks", "", "", 2, 0, 0, 0);
        Until(() => Guild.HasGuild);
        Servers.Enrich(GameServerService.Instance.ServiceToken, money, score);
        // The client learns of the new money and score only by asking again.
        Do(done => Guild.ReqGetGuildInfo(false, done));
    }

    protected static void Do(Action<Action> ask) => Ask<bool>(done => ask(() => done(true)));
}
