using System.Reflection;
using System.Text;
using Microsoft.AspNetCore.Http;
using Varno.LocalServer.Friends;
using Varno.LocalServer.Operators;

namespace Varno.LocalServer;

/// <summary>A refusal with its reason; nothing that the call has changed is kept.</summary>
internal class Refusal(Code code) : Exception(code.ToString())
{
    public Code Code => code;
}

/// <summary>A refusal that the guild's screens explain: it comes as an ordinary answer.</summary>
internal sealed class GuildRefusal(Code code) : Refusal(code);

/// <summary>Takes requests apart, finds the rule that answers each, and seals the answers.</summary>
internal sealed class AnswerDesk
{
    /// <summary>Seconds.</summary>
    private const long LongestWayBack = 24 * 3600;

    private sealed record Rule(Type Request, MethodInfo Method, object Owner)
    {
        /// <summary>Whoever asks needs no login for it.</summary>
        public bool IsForAll { get; } = Request.IsSubclassOf(typeof(VarnoGlobalRequest)) || Request == typeof(LoginToServerReq);
    }

    private readonly PlayerStore _store;
    private readonly ServerTables _tables;
    private readonly Sessions _sessions;
    private readonly CommunityServer _community;
    private readonly TimeProvider _clock;
    private readonly RecurringEvents _events;
    private readonly OperatorFile _operators;
    private readonly Visitors _visitors;
    private readonly Dictionary<string, Rule> _rules = [];
    private readonly List<AnswerRules> _owners = [];

    public AnswerDesk(PlayerStore store, ServerTables tables, Sessions sessions, CommunityServer community, OperatorFile operators, Visitors visitors, TimeProvider clock)
    {
        (_operators, _visitors) = (operators, visitors);
        (_store, _tables, _sessions, _community, _clock) = (store, tables, sessions, community, clock);
        _events = new(tables);
        foreach (Type type in typeof(AnswerDesk).Assembly.GetTypes().Where(t => t.IsSubclassOf(typeof(AnswerRules))))
        {
            var owner = (AnswerRules)Activator.CreateInstance(type)!;
            _owners.Add(owner);
            foreach (MethodInfo method in type.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly))
                if (method.GetParameters() is [var first, ..] && first.ParameterType.IsSubclassOf(typeof(IRequest))) _rules[first.ParameterType.Name] = new(first.ParameterType, method, owner);
        }
    }

    private long Now => _clock.GetUtcNow().ToUnixTimeSeconds();

    private Call CallOf(PlayerState player, long now) => new(_store, _tables, _sessions, _community, player, now);

    public async Task Serve(HttpContext context)
    {
        string address = ContentFiles.AddressOf(context), path = context.Request.Path.Value ?? "", name = path.Split('/')[^1], token = context.Request.Headers.Authorization.ToString();
        if (context.Request.Headers.AcceptLanguage.ToString() is { Length: > 0 } language) _sessions.Find(token)?.Language = Pages.Of(language);
        using var body = new MemoryStream();
        await context.Request.Body.CopyToAsync(body, context.RequestAborted);
        string json = AesCrypto.Decode(Encoding.ASCII.GetString(body.ToArray()));
        long now = Now;
        _operators.Renew();
        _events.GoTo(now);
        try
        {
            if ((_sessions.Find(token) is null || _rules.GetValueOrDefault(name) is not { IsForAll: false }) && !_visitors.MayAsk(context.Connection.RemoteIpAddress)) throw new Refusal(Code.SYSTEM_INVALID_REQUEST_TIME);
            byte[] answer = await Answer(name, json, token, Towns.Of(path), address, now);
            context.Response.ContentLength = answer.Length;
            await context.Response.Body.WriteAsync(answer, context.RequestAborted);
        }
        catch (Refusal refusal) { await Refuse(context, refusal.Code, now); }
        catch (Exception e) when (e is System.Text.Json.JsonException or NotSupportedException) { await Refuse(context, Code.SYSTEM_DIRTY_BLOCKED, now); }
        // A full disk, for example. What the player had before is still kept.
        catch (Microsoft.Data.Sqlite.SqliteException e)
        {
            await Console.Error.WriteLineAsync($"local server: {name} can't be kept: {e.Message}");
            await Refuse(context, Code.SYSTEM_NONE, now);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            await Console.Error.WriteLineAsync($"local server: {name}: {e}");
            await Refuse(context, Code.SYSTEM_NONE, now);
        }
    }

    private static Task Refuse(HttpContext context, Code code, long now)
    {
        context.Response.StatusCode = StatusCodes.Status400BadRequest;
        return context.Response.WriteAsync($"{{\"_b\":{(int)code},\"_d\":{now}}}", context.RequestAborted);
    }

    private async Task<byte[]> Answer(string name, string json, string token, int town, string address, long now)
    {
        // What has no rule yet is refused openly.
        if (!_rules.TryGetValue(name, out Rule? rule)) throw new Refusal(Code.SYSTEM_NONE);
        if (json.Length == 0) throw new Refusal(Code.SYSTEM_DIRTY_BLOCKED);
        IRequest request = JsonHelper.Deserialize(json, rule.Request) as IRequest ?? throw new Refusal(Code.SYSTEM_DIRTY_BLOCKED);
        if (rule.IsForAll)
        {
            object answered = Run(rule, request, new(_store, _tables, _sessions, _community, null, now) { Caller = _sessions.Find(token), Town = town });
            // Some wait for the account's turn, and hold no thread meanwhile.
            return Seal(answered is Task<IResponse> late ? await late : (IResponse)answered, request, address, now);
        }

        Session session = _sessions.Find(token) ?? throw new Refusal(Code.SYSTEM_INVALID_TOKEN);
        if (_tables.Operators.IsClosed(session.Town, session.PlayerId, now)) throw new Refusal(Code.SYSTEM_IN_MAINTENANCE);
        await session.Turn.WaitAsync();
        try
        {
            // Another login has ended this one while it waited.
            if (_sessions.Find(token) != session) throw new Refusal(Code.SYSTEM_INVALID_TOKEN);
            if (session.Recall(request.SeqID, name, json) is { } known) return known;
            using Call call = CallOf(_store.Get(session.PlayerId), now);
            if (call.Player.Info is not null)
            {
                BeginPeriods(call);
                SparringRules.Settle(call);
            }
            IResponse response;
            try { response = (IResponse)Run(rule, request, call); }
            catch (GuildRefusal refusal)
            {
                response = (IResponse)Activator.CreateInstance(rule.Method.ReturnType)!;
                response.Code = (int)refusal.Code;
                return session.Remember(name, json, Seal(response, request, address, now));
            }
            if (response is VarnoGameResponse answer)
            {
                answer.MissionProgressList = [.. call.Player.Counters.Values];
                if (call.Late.ItemList.Count > 0 && !call.IsGone) (answer.LateRewards, answer.LatePlayer) = (call.Late, call.Info);
            }
            if (call.IsGone) Forget(call);
            else Keep(call);
            return session.Remember(name, json, Seal(response, request, address, now));
        }
        finally { session.Turn.Release(); }
    }

    /// <summary>The account's players in other towns go with it.</summary>
    private void Forget(Call call)
    {
        List<string> players = _store.Accounts.PlayersWith(call.Player.Id);
        Forget(call.Player, call.ChangedGuilds());
        foreach (string other in players)
            if (other != call.Player.Id) Forget(_store.Get(other).Remains(), []);
    }

    private void Forget(PlayerState remains, List<(int Id, string State)> guilds)
    {
        _store.Delete(remains, guilds);
        _sessions.End(remains.Id);
        _community.Forget(remains.Id);
    }

    /// <summary>On a full disk nothing can be kept, but who only looks is answered all the same.</summary>
    private void Keep(Call call)
    {
        List<(int Id, string State)> guilds = call.ChangedGuilds();
        try { _store.Save(call.Player, guilds); }
        catch (Microsoft.Data.Sqlite.SqliteException) when (guilds.Count == 0 && HasOnlyLooked(call)) { }
    }

    /// <summary>Whether time alone has changed the player since the last answer that was kept.</summary>
    private bool HasOnlyLooked(Call call)
    {
        using Call before = CallOf(_store.Get(call.Player.Id), call.Now);
        if (before.Player.Info is null) return call.Player.Info is null;
        BeginPeriods(before);
        SparringRules.Settle(before);
        before.Rest();
        call.Rest();
        return JsonHelper.Serialize(before.Player) == JsonHelper.Serialize(call.Player);
    }

    public (NetRewardsEntity, NetPlayerInfo) Give(string token, RewardType type, int id, int amount) => Change(token, call =>
    {
        var given = new NetRewardsEntity();
        call.Give(given, type, id, amount);
        return (given, call.Info);
    });

    public List<NetStageInfo> LeadTo(string token, int stage) => Change(token, call =>
    {
        Dictionary<int, STAGE_TABLE> rows = call.Tables.Of<STAGE_TABLE>();
        var cleared = new List<NetStageInfo>();
        while (rows.TryGetValue(stage, out STAGE_TABLE? row) && (stage = StageEntry.Required(row)) != 0 && !call.Player.Stages.ContainsKey(stage))
            cleared.Add(call.Player.Stages[stage] = new() { StageID = stage, ClearCount = 1 });
        return cleared;
    });

    public void Enrich(string token, int money, int score) => Change(token, call =>
    {
        Guilds.Guild guild = call.Guilds.Of(call.Player.Id) ?? throw new Refusal(Code.GUILD_NOT_FOUND_DATA);
        guild.Earn(money, score, call.Tables);
        return guild;
    });

    private T Change<T>(string token, Func<Call, T> change)
    {
        Session session = _sessions.Find(token) ?? throw new Refusal(Code.SYSTEM_INVALID_TOKEN);
        session.Turn.Wait();
        try
        {
            using Call call = CallOf(_store.Get(session.PlayerId), Now);
            T result = change(call);
            _store.Save(call.Player, call.ChangedGuilds());
            return result;
        }
        finally { session.Turn.Release(); }
    }

    /// <summary>Lets a player into a stage as if he had asked himself. If nobody <paramref name="begins"/> there yet, it's only a question, and nothing is changed.</summary>
    public async Task<Code> Enter(string player, int stage, bool begins)
    {
        if (_sessions.Of(player) is not { } session) return Code.SYSTEM_INVALID_TOKEN;
        await session.Turn.WaitAsync();
        try
        {
            if (_store.Find(player) is not { } state) return Code.SYSTEM_INVALID_TOKEN;
            using Call call = CallOf(state, Now);
            BeginPeriods(call);
            StageRules.Enter(new() { StageID = stage }, call);
            if (begins) Keep(call);
            return Code.STAGE_START_SUCCESS;
        }
        catch (Refusal refusal) { return refusal.Code; }
        catch (Microsoft.Data.Sqlite.SqliteException) { return Code.SYSTEM_NONE; }
        finally { session.Turn.Release(); }
    }

    /// <summary>What is on now.</summary>
    public (List<EventSpan> Events, long Now) Calendar()
    {
        long now = Now;
        _events.GoTo(now);
        return (FestivalRules.On(_tables, now), now);
    }

    /// <summary>Whether the festivals' page is worth a visit.</summary>
    public bool HasPresent(string player) => _store.Find(player) is { } state && FestivalRules.HasPresent(state, _tables, Calendar().Now);

    /// <summary>By what a player is ranked; null for somebody who isn't at this server.</summary>
    public Standing? StandingOf(string player)
    {
        if (_store.Find(player) is not { Info: not null } state) return null;
        using Call call = CallOf(state, Now);
        (Belongings all, Strength own) = (new KeptBelongings(call), new(call));
        return new(call.Level, own.Power, MissionGoals.ActivityPoints(all, MissionType.Achievement), all.Counter(SparringRules.ThreeAgainstThreeWins), own.Best.Weapon, own.Best.Power);
    }

    private void BeginPeriods(Call call)
    {
        ClockLost.Return(call);
        foreach (ResetRule period in new[] { ResetRule.MonthlyReset, ResetRule.WeeklyReset, ResetRule.DailyReset })
            if (call.Player.LastCall < call.Period(period).PreResetTime) _owners.ForEach(owner => owner.Begin(period, call));
        long wayBack = call.Player.LastCall - call.Now;
        if (wayBack > 0) ClockAhead.GoOn(call.Player, (int)call.Now);
        // A day that comes twice because the clock was set back brings nothing new. After a longer way back the clock had been wrong, and its time is forgotten: the days until then would bring nothing, and the week would end unpaid.
        if (wayBack > LongestWayBack) ClockAhead.Forget(call.Player, (int)call.Now);
        if (wayBack is >= 0 and <= LongestWayBack) return;
        ClockLost.Leave(call.Player, call.Now);
        call.Player.LastCall = call.Now;
    }

    private static object Run(Rule rule, IRequest request, Call call)
    {
        try { return rule.Method.Invoke(rule.Owner, [request, call])!; }
        catch (TargetInvocationException e) when (e.InnerException is Refusal refusal) { throw refusal; }
    }

    /// <summary>The one place that fills what every answer carries.</summary>
    private byte[] Seal(IResponse response, IRequest request, string address, long now)
    {
        response.SeqID = request.SeqID;
        if (response is VarnoGameResponse game) (game.ServerTime, game.PatchVer, game.DataCRC, game.ExDataCRC) = ((int)now, _tables.PatchVersion, _tables.DataCrc, _tables.ExtraCrc);
        return LZ4Helper.EncodeWithoutHeader(Encoding.ASCII.GetBytes(AesCrypto.Encode(JsonHelper.Serialize(response).Replace(OperatorFile.Pages, address + "/pages/"))));
    }
}
