"""A chat server on python-socketio, so that the game's client meets one that nobody here wrote.

Its one argument is a folder. It speaks TLS if that holds identity.pem. It listens on the port in
the file `port`, or writes there which it took, and then creates the file `ready`.
"""
import asyncio
import json
import pathlib
import ssl
import sys

import socketio
from aiohttp import web

folder = pathlib.Path(sys.argv[1])
server = socketio.AsyncServer(async_mode="aiohttp", ping_interval=0.3, ping_timeout=10)
history = [{"chat_id": 1, "message": "Ada\u321bfirst"}]


async def enter_room(sid, room):
    # A coroutine only in newer versions of the library.
    entering = server.enter_room(sid, room)
    if entering:
        await entering


@server.on("join")
async def join(sid, text):
    await enter_room(sid, json.loads(text)["team_id"])
    await server.emit("join", to=sid)


@server.on("chats")
async def chats(sid, _text):
    await server.emit("chats", history, to=sid)


@server.on("chat")
async def chat(_sid, text):
    await server.emit("chat", text, room=json.loads(text)["team_id"])


@server.on("flood")
async def flood(sid, size):
    await server.emit("chat", "x" * int(size), to=sid)


async def main():
    application = web.Application()
    server.attach(application)
    runner = web.AppRunner(application)
    await runner.setup()
    tls = None
    if (folder / "identity.pem").exists():
        tls = ssl.SSLContext(ssl.PROTOCOL_TLS_SERVER)
        tls.load_cert_chain(folder / "identity.pem")
    port = int((folder / "port").read_text()) if (folder / "port").exists() else 0
    await web.TCPSite(runner, "127.0.0.1", port, ssl_context=tls, reuse_address=True).start()
    (folder / "port").write_text(str(runner.addresses[0][1]))
    (folder / "ready").touch()
    await asyncio.Event().wait()


asyncio.run(main())
