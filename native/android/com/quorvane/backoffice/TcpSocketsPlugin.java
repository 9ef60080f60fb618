package com.quorvane.backoffice;

import android.util.Base64;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.io.IOException;
import java.net.InetAddress;
import java.util.Map;
import java.util.concurrent.ConcurrentHashMap;
import java.util.concurrent.ExecutorService;
import java.util.concurrent.Executors;

/** The native part of the app's `TcpSockets`. All plugins share the thread of its methods, so none of them waits. */
@CapacitorPlugin(name = "TcpSockets")
public class TcpSocketsPlugin extends Plugin {

    private final Map<Integer, TcpConnection> connections = new ConcurrentHashMap<>();
    private final ExecutorService threads = Executors.newCachedThreadPool();

    @PluginMethod
    public void connect(PluginCall call) {
        int socket = call.getInt("socket");
        TcpConnection connection = new TcpConnection();
        // A page that was loaded anew counts its sockets from the start again.
        TcpConnection former = connections.put(socket, connection);
        if (former != null) former.close();
        threads.execute(() -> {
            try {
                connection.open(call.getString("address"), call.getInt("port"), call.getInt("seconds"));
            } catch (Exception error) {
                connections.remove(socket, connection);
                call.reject(error.toString());
                return;
            }
            call.resolve();
            listen(socket, connection);
        });
    }

    private void listen(int socket, TcpConnection connection) {
        JSObject end = new JSObject().put("socket", socket);
        try {
            connection.read((bytes) -> {
                if (connections.get(socket) != connection) return;
                notifyListeners("data", new JSObject().put("socket", socket).put("bytes", toBase64(bytes)));
            });
        } catch (IOException error) {
            end.put("error", error.toString());
        }
        if (connections.remove(socket, connection)) notifyListeners("closed", end);
    }

    @PluginMethod
    public void write(PluginCall call) {
        TcpConnection connection = connections.get(call.getInt("socket"));
        if (connection == null) {
            call.reject("The connection is closed");
            return;
        }
        connection.writes.execute(() -> {
            try {
                connection.write(Base64.decode(call.getString("bytes"), Base64.DEFAULT));
                call.resolve();
            } catch (IOException error) {
                call.reject(error.toString());
            }
        });
    }

    @PluginMethod
    public void close(PluginCall call) {
        TcpConnection connection = connections.get(call.getInt("socket"));
        if (connection != null) connection.close();
        call.resolve();
    }

    @PluginMethod
    public void ping(PluginCall call) {
        threads.execute(() -> {
            boolean answered = false;
            try {
                InetAddress address = InetAddress.getByName(call.getString("address"));
                int milliseconds = call.getInt("seconds") * 1000;
                for (int tries = 0; tries <= call.getInt("retries") && !answered; tries++) {
                    answered = address.isReachable(milliseconds);
                }
            } catch (IOException noAnswer) {
                // Said by the result.
            }
            call.resolve(new JSObject().put("answered", answered));
        });
    }

    @Override
    protected void handleOnDestroy() {
        for (TcpConnection connection : connections.values()) connection.close();
    }

    private static String toBase64(byte[] bytes) {
        return Base64.encodeToString(bytes, Base64.NO_WRAP);
    }
}
